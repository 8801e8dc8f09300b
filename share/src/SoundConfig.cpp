// The sound table.
#include "share/include/SoundConfig.h"

#include "share/include/TableLoader.h"

bool SoundConfig::LoadConfig(const std::string& path) {
    // Both maps are filled in a fresh object and taken over together, so the file names can't
    // refer to ids of another load.
    SoundConfig fresh;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        const S_Sound sound = {row.integer("id"), row.text("filename"), row.integer("repeat", 0)};
        // This only warns; the sound is kept. The next check drops the row.
        row.check(sound.repeat == 0 || sound.repeat == 1, "repeat is 0 or 1");
        if (!row.check(sound.id > 0 && !sound.filename.empty(), "a sound has an id above 0 and a file name"))
            return;
        // For a repeated id the later row wins, but for a repeated file name the first id stays.
        // If sounds 3 and 7 share a file, FindConfigByFilename gives 3.
        row.check(fresh.m_sounds.insert_or_assign(sound.id, sound).second, "each sound has an id of its own");
        row.check(fresh.m_idByFilename.try_emplace(sound.filename, sound.id).second,
                  "each sound has a file of its own");
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

const S_Sound* SoundConfig::FindConfig(int id) const {
    const auto found = m_sounds.find(id);
    return found == m_sounds.end() ? nullptr : &found->second;
}

const S_Sound* SoundConfig::FindConfigByFilename(std::string_view filename) const {
    const auto found = m_idByFilename.find(filename);
    return found == m_idByFilename.end() ? nullptr : FindConfig(found->second);
}
