// What each card in the album adds.
#include "share/include/TujianPlusConfig.h"

#include "share/include/CardConfig.h"
#include "share/include/TableLoader.h"

bool TujianPlusConfig::LoadTujianPlusConfig(const std::string& path) {
    // Starts from the present bonuses, so pairs that the file lacks stay. m_bonuses changes only
    // if the load succeeds.
    std::map<S_TujianPlusKey, S_TujianPlus> bonuses = m_bonuses;
    const bool loaded = loadRows(path, [&bonuses](const XmlRow& row) {
        // Quality and card type form the key together; a later row for the same pair replaces the
        // earlier one.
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

// Adds up the bonuses of the met cards of one type. A type outside 1 to 3 gives the default sum.
S_TujianPlus albumBonus(int cardType, const std::function<bool(int cardConfigId)>& hasMet) {
    S_TujianPlus sum;
    if (cardType < 1 || cardType > 3)
        return sum;
    for (const S_CardCompose& entry : CardConfig::GetInstance()->GetComposeList()) {
        const S_CardConfig* const card = CardConfig::GetInstance()->FindCardConfig(entry.id);
        // hasMet comes last, so it is asked only about known cards of this type.
        if (!card || card->m_type != cardType || !hasMet(entry.id))
            continue;
        // A quality without a bonus row adds nothing. Two met cards of a quality with life_plus 10
        // add 20.
        if (const S_TujianPlus* const each =
                TujianPlusConfig::GetInstance()->FindTujianPlusConfig(card->m_quality, cardType)) {
            sum.life_plus += each->life_plus;
            sum.gongsu_plus += each->gongsu_plus;
            sum.fashang_plus += each->fashang_plus;
        }
    }
    return sum;
}
