// What each card in the album adds.
#include "share/include/TujianPlusConfig.h"

#include "share/include/TableLoader.h"

bool TujianPlusConfig::LoadTujianPlusConfig(const std::string& path) {
    std::map<S_TujianPlusKey, S_TujianPlus> bonuses = m_bonuses;
    const bool loaded = loadRows(path, [&bonuses](const XmlRow& row) {
        bonuses[{row.integer("quality"), row.integer("card_type")}] = {
            row.integer("life_plus"), row.integer("gongsu_plus"), row.integer("fashang_plus")};
    });
    if (loaded)
        m_bonuses = std::move(bonuses);
    return loaded;
}

const S_TujianPlus* TujianPlusConfig::FindTujianPlusConfig(int quality, int cardType) const {
    const auto bonus = m_bonuses.find({quality, cardType});
    return bonus == m_bonuses.end() ? nullptr : &bonus->second;
}
