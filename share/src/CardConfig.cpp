// The card table.
#include "share/include/CardConfig.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "share/include/GlobalConfig.h"
#include "share/include/TableLoader.h"

namespace {

S_CardStarAward readStarAward(const XmlRow& row, int star) {
    const auto value = [&row, star](std::string_view attribute) {
        return row.real(("star_" + std::to_string(star)).append(attribute).c_str(), 0);
    };
    return {value("_strength"), value("_agile"), value("_wisdom")};
}

S_CardConfig readCard(const XmlRow& row) {
    S_CardConfig card;
    card.m_quality = row.integer("quality");
    card.m_type = row.integer("type");
    card.m_name = row.text("name");
    card.m_desc = row.text("desc");
    card.m_comefrom = row.text("comefrom");
    card.m_useDes = row.text("useDes");
    card.m_id = row.integer("id");
    card.m_leader = row.integer("leader");
    card.m_extra_exp = row.integer("extra_exp");
    card.m_extra_gold = row.integer("extra_gold");
    card.m_recommend = row.integer("recommend");
    card.m_attribute = readCardAttribute(row);
    card.m_advance = row.integer("advance");
    card.m_sell = row.integer("sell");
    card.m_hot = row.integer("hot");
    card.m_icon = row.text("icon");
    card.m_image = row.text("image");
    card.m_thin = row.text("thin");
    card.m_icon_bg = row.text("icon_bg");
    card.m_image_bg = row.text("image_bg");
    card.m_thin_bg = row.text("thin_bg");
    if (card.m_icon.empty() || card.m_icon_bg.empty())
        row.reject("a card needs an icon and its background");
    card.m_normal_attack_id = row.integer("normal_attack_id");
    card.m_starAwards[0] = readStarAward(row, 2);
    card.m_starAwards[1] = readStarAward(row, 3);
    for (const int skill : row.integers("skills", {}))
        if (skill > 0)
            card.m_skills.push_back({skill, 1});
    return card;
}

}  // namespace

S_CardAttribute readCardAttribute(const XmlRow& row) {
    return {row.integer("strength"),     row.integer("agile"),
            row.integer("wisdom"),       row.real("strength_growth"),
            row.real("agile_growth"),    row.real("wisdom_growth"),
            row.integer("life"),         row.integer("life_growth"),
            row.integer("attack"),       row.integer("attack_growth"),
            row.integer("defend"),       row.integer("defend_growth"),
            row.integer("magic_attack"), row.integer("magic_attack_growth"),
            row.integer("magic_defend"), row.integer("magic_defend_growth")};
}

const S_CardStarAward& S_CardConfig::GetStarAward(int star) const {
    static const S_CardStarAward none;
    return star == 2 || star == 3 ? m_starAwards[star - 2] : none;
}

S_StrengthAgileWisdom S_CardConfig::GetStrengthAgileWisdom(const S_CardAttribute& attribute, int star,
                                                           int level) const {
    const S_CardStarAward& award = GetStarAward(star);
    return {calc_card_attribute(attribute.strength, attribute.strength_growth + award.strength, level),
            calc_card_attribute(attribute.agile, attribute.agile_growth + award.agile, level),
            calc_card_attribute(attribute.wisdom, attribute.wisdom_growth + award.wisdom, level)};
}

double calc_card_attribute(double base, double growth, int level) {
    return level <= 1 ? base : base + (level - 1) * growth;
}

bool CardConfig::LoadCardConfig(const std::string& path) {
    std::vector<S_CardConfig> fresh;
    if (!loadRows(path, [&fresh](const XmlRow& row) { fresh.push_back(readCard(row)); }))
        return false;
    for (S_CardConfig& card : fresh) {
        const int id = card.m_id;
        m_cards.insert_or_assign(id, std::move(card));
    }
    return true;
}

bool CardConfig::LoadCardDecompose(const std::string& path) {
    std::vector<S_CardDecompose> rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        rows.push_back({row.integer("quality"), row.integer("star"), row.integer("min"), row.integer("max")});
    });
    if (loaded)
        m_decompose = std::move(rows);
    return loaded;
}

bool CardConfig::LoadCardCompose(const std::string& path) {
    std::vector<S_CardCompose> rows;
    if (!loadRows(path, [&rows](const XmlRow& row) {
            rows.push_back({row.integer("id"), row.integer("composeNum")});
        }))
        return false;
    m_compose = std::move(rows);
    m_composeNum.clear();
    for (const S_CardCompose& row : m_compose)
        m_composeNum[row.id] = row.composeNum;
    return true;
}

const S_CardConfig* CardConfig::FindCardConfig(int cardId) const {
    const auto found = m_cards.find(cardId);
    return found == m_cards.end() ? nullptr : &found->second;
}

bool CardConfig::getCardNameByConfigId(int cardId, std::string& name) const {
    const S_CardConfig* card = FindCardConfig(cardId);
    if (card)
        name = card->m_name;
    return card != nullptr;
}

std::vector<int> CardConfig::GetAllID() const {
    std::vector<int> ids;
    for (const auto& [id, card] : m_cards)
        ids.push_back(id);
    return ids;
}

int CardConfig::getCardQuality(int cardId) const {
    const S_CardConfig* card = FindCardConfig(cardId);
    return engine::report(card != nullptr, "the card is in the card table") ? card->m_quality : 0;
}

std::string CardConfig::GetIconPath(int cardId) const {
    const S_CardConfig* card = FindCardConfig(cardId);
    return card ? card->m_icon : "";
}

std::string CardConfig::GetName(int cardId) const {
    const S_CardConfig* card = FindCardConfig(cardId);
    return card ? card->m_name : "";
}

const S_CardDecompose* CardConfig::findDecompose(int quality, int star) const {
    const auto found = std::ranges::find_if(
        m_decompose, [=](const S_CardDecompose& row) { return row.quality == quality && row.star == star; });
    return found == m_decompose.end() ? nullptr : &*found;
}

int CardConfig::GetCardDecomposePatch(int quality, int star) const {
    const S_CardDecompose* row = findDecompose(quality, star);
    return row ? static_cast<int>(engine::randomInteger(row->min, row->max)) : 0;
}

int CardConfig::GetMaxDecomposeFragment(int quality, int star) const {
    const S_CardDecompose* row = findDecompose(quality, star);
    return row ? row->max : 0;
}

int CardConfig::GetCardComposeNum(int cardId) const {
    const auto found = m_composeNum.find(cardId);
    return found == m_composeNum.end() ? 0 : found->second;
}

int CardConfig::getCardRace(int cardId) {
    if (cardId == 141121 || cardId == 151121)
        return 999;
    const int race = cardId / 100000;
    return race == 1 || race == 2 || race == 4 || race == 5 ? race : 0;
}

bool CardConfig::isCardAbleToTransform(int cardId) const {
    return getCardRace(cardId) == 1 && GlobalConfig::GetInstance()->isCardAbleToTransform(cardId);
}
