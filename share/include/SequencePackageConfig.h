// The sprite sheets of the animation sequences ("sequence_package.xml").
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_SequencePackage {
    int id = 0;
    std::string filename;  // the frame list's name without ".plist"
};

class SequencePackageConfig : public Table<SequencePackageConfig> {
public:
    bool LoadConfig(const std::string& path);
    const S_SequencePackage* FindConfig(int id) const;
    std::vector<int> GetAllID() const;

private:
    std::map<int, S_SequencePackage> m_packages;
};
