// How each skill is drawn in battle, in three versions for three levels of visual detail.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/TableSet.h"

// One phase of a skill's effect: "skill_ready", "launch", "perform" or "explode".
struct S_Phrase {
    std::string name;
    float duration = 0;
    float speed = 0;
    int animation = 0;
    int sound_id = 0;
};

struct S_EffectConfig {
    int skill_id = 0;
    int effect_type = 0;
    int halo_id = 0;
    std::vector<S_Phrase> phrases;
};

class EffectConfig : public Table<EffectConfig> {
public:
    bool LoadConfig(const std::string& path);        // "effect.xml": all details. Clears the other versions
    bool LoadOptimConfig(const std::string& path);   // "effect_optim.xml"
    bool LoadLowestConfig(const std::string& path);  // "effect_low.xml": the fewest details

    const S_EffectConfig* FindConfig(int skillId) const { return find(m_full, skillId); }
    const S_EffectConfig* FindConfigWithOptim(int skillId) const { return find(m_optimised, skillId); }
    const S_EffectConfig* FindConfigWithLowest(int skillId) const { return find(m_lowest, skillId); }

private:
    using Effects = std::map<int, S_EffectConfig>;
    static const S_EffectConfig* find(const Effects& effects, int skillId);
    static bool load(const std::string& path, Effects& effects);

    Effects m_full;
    Effects m_optimised;
    Effects m_lowest;
};
