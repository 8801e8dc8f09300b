// The table of sprite sheets.
#include "share/include/SequencePackageConfig.h"

#include "share/include/TableLoader.h"

// Keeps sprite sheet packages by id and replaces them as a whole after a successful load.
bool SequencePackageConfig::LoadConfig(const std::string& path) {
    std::map<int, S_SequencePackage> packages;
    const bool loaded = loadRows(path, [&packages](const XmlRow& row) {
        const S_SequencePackage package = {row.integer("id"), row.text("filename")};
        // A package without a file name is left out, so FindConfig gives null for its id unless
        // another row supplies it.
        if (row.check(!package.filename.empty(), "a sequence package has a file name"))
            packages[package.id] = package;
    });
    if (loaded)
        m_packages = std::move(packages);
    return loaded;
}

const S_SequencePackage* SequencePackageConfig::FindConfig(int id) const {
    const auto found = m_packages.find(id);
    return found == m_packages.end() ? nullptr : &found->second;
}

// The map is ordered by its key, so the ids come out ascending.
std::vector<int> SequencePackageConfig::GetAllID() const {
    std::vector<int> ids;
    for (const auto& [id, package] : m_packages)
        ids.push_back(id);
    return ids;
}
