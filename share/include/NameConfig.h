// Draws names for new players from the pool of name parts ("random_name.xml").
#pragma once

#include <array>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

class NameConfig : public Table<NameConfig> {
public:
    bool LoadNameConfig(const std::string& path);
    // Draws a name of at most 24 bytes.
    std::string GetCfgName() const;

private:
    std::array<std::vector<std::string>, 3> m_parts;  // choices for the three parts of a name
};
