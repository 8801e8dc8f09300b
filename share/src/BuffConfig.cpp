// The buff tables.
#include "share/include/BuffConfig.h"

#include "share/include/TableLoader.h"

namespace {

bool load(const std::string& path, BuffConfig::Buffs& buffs, bool pointsToItself) {
    BuffConfig::Buffs loaded = buffs;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        S_BuffConfig buff;
        buff.id = row.integer("id");
        buff.overlay = row.integer("overlay");
        buff.overlay_count = row.integer("overlay_count");
        buff.good_or_bad = row.integer("good_or_bad");
        buff.buff_type = row.integer("buff_type");
        buff.point_to = pointsToItself ? row.integer("point_to", buff.id) : 0;
        buff.name = row.text("name", "");
        buff.change = row.text("change", "");
        buff.animate_id = row.integer("animate_id", 0);
        loaded[buff.id] = std::move(buff);
    });
    if (good)
        buffs = std::move(loaded);
    return good;
}

}  // namespace

bool BuffConfig::LoadBuffConfig(const std::string& path) {
    return load(path, m_buffs, true);
}

bool BuffConfig::LoadLowBuffConfig(const std::string& path) {
    return load(path, m_lowBuffs, false);
}

const S_BuffConfig* BuffConfig::find(const Buffs& buffs, int id) {
    const auto found = buffs.find(id);
    return found == buffs.end() ? nullptr : &found->second;
}

int BuffConfig::GetPointToBuffId(int id) const {
    const S_BuffConfig* const buff = FindBuffConfig(id);
    return buff ? buff->point_to : 0;
}
