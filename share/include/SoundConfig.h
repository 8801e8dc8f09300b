// The sounds ("sound.xml"), by the ids that the code uses and by file name.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "share/include/TableSet.h"

struct S_Sound {
    int id = 0;
    std::string filename;
    int repeat = 0;
};

class SoundConfig : public Table<SoundConfig> {
public:
    bool LoadConfig(const std::string& path);
    const S_Sound* FindConfig(int id) const;
    const S_Sound* FindConfigByFilename(std::string_view filename) const;

private:
    std::map<int, S_Sound> m_sounds;
    std::map<std::string, int, std::less<>> m_idByFilename;
};

// Part of the fixed interface, though the game doesn't call it: `FindConfigByFilename`.
