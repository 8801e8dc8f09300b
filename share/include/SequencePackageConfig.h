// The sprite sheets of the animation sequences ("sequence_package.xml").
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_SequencePackage {
    int id = 0;
    std::string filename;  // its frame list is this name and ".plist"
};

class SequencePackageConfig : public Table<SequencePackageConfig> {
public:
    bool LoadConfig(const std::string& path);
    const S_SequencePackage* FindConfig(int id) const;
    std::vector<int> GetAllID() const;  // ascending

private:
    std::map<int, S_SequencePackage> m_packages;
};
