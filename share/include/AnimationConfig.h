// The animations ("animation.xml"): frame sequences, particle effects, groups of them, and moves.
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "share/include/TableSet.h"

struct S_Animation {
    static constexpr float kEndless = 10'000'000;

    int id = 0;
    std::string name;
    std::string type;  // "sequence", "particle", "group" or "moveto"
    std::string filename;
    float duration = 0;  // seconds
    int repeat = 1;
    int optimizable = 0;
    float delay = 0;
    float play_time = 0;  // seconds for one play of a sequence
    std::pair<int, int> from, to;
    std::vector<int> children;  // ids of the animations that a group or a move plays
};

class AnimationConfig : public Table<AnimationConfig> {
public:
    bool LoadConfig(const std::string& path);
    const S_Animation* FindConfig(int id) const;  // null when absent
    const S_Animation* FindConfigByName(const std::string& name) const;

private:
    std::vector<S_Animation> m_animations;
    std::map<int, std::size_t> m_byId;
    std::map<std::string, std::size_t> m_byName;
};
