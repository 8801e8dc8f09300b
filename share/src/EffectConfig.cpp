// The skill effect tables.
#include "share/include/EffectConfig.h"

#include "share/include/TableLoader.h"

namespace {

// Keeps three sets of skill effects, full, optimised and lowest, each keyed by skill id and filled
// by the same loader. The loader builds a new set from the file, with readPhrase turning each
// child element into a phrase, and then adds the old effects whose skill the file lacks.
// LoadConfig replaces the whole object, the other two sets included, so it has to run before
// LoadOptimConfig and LoadLowestConfig.
S_Phrase readPhrase(const XmlRow& row) {
    const S_Phrase phrase = {row.text("name", ""), static_cast<float>(row.real("duration", 0)),
                             static_cast<float>(row.real("speed", 0)), row.integer("animation", 0),
                             row.integer("sound_id", 0)};
    row.check(!phrase.name.empty(), "a phase has a name");
    row.check(phrase.duration >= 0 && phrase.speed >= 0 && phrase.sound_id >= 0,
              "a phase's duration, speed and sound are not below 0");
    return phrase;
}

}  // namespace

// The pointer refers into the set itself, so it must not be kept across a later load.
const S_EffectConfig* EffectConfig::find(const Effects& effects, int skillId) {
    const auto found = effects.find(skillId);
    return found == effects.end() ? nullptr : &found->second;
}

bool EffectConfig::load(const std::string& path, Effects& effects) {
    Effects fresh;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        S_EffectConfig effect = {
            row.integer("skill_id"), row.integer("effect_type"), row.integer("halo_id", 0), {}};
        row.check(effect.skill_id > 0 && effect.effect_type > 0, "a skill's effect has a skill and a type");
        row.children([&effect](const XmlRow& child) { effect.phrases.push_back(readPhrase(child)); });
        // A later row for the same skill replaces the earlier one.
        fresh[effect.skill_id] = std::move(effect);
    });
    if (loaded) {
        // merge moves over just the entries whose key is absent from fresh, so the file's version
        // wins where both have one.
        fresh.merge(effects);  // keeps the effects that the file doesn't have
        effects = std::move(fresh);
    }
    return loaded;
}

bool EffectConfig::LoadConfig(const std::string& path) {
    EffectConfig fresh;
    if (!load(path, fresh.m_full))
        return false;
    *this = std::move(fresh);
    return true;
}

bool EffectConfig::LoadOptimConfig(const std::string& path) {
    return load(path, m_optimised);
}

bool EffectConfig::LoadLowestConfig(const std::string& path) {
    return load(path, m_lowest);
}
