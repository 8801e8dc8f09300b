// Every kind of card ("card.xml"), and the fragments that cards break into and are made of.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "share/include/CardFormula.h"
#include "share/include/TableSet.h"

class XmlRow;

struct S_CardAttribute {
    int strength = 0;
    int agile = 0;
    int wisdom = 0;
    double strength_growth = 0;
    double agile_growth = 0;
    double wisdom_growth = 0;
    int life = 0;
    int life_growth = 0;
    int attack = 0;
    int attack_growth = 0;
    int defend = 0;
    int defend_growth = 0;
    int magic_attack = 0;
    int magic_attack_growth = 0;
    int magic_defend = 0;
    int magic_defend_growth = 0;
};

S_CardAttribute readCardAttribute(const XmlRow& row);

// What a star adds to the growth per level.
struct S_CardStarAward {
    double strength = 0;
    double agile = 0;
    double wisdom = 0;
};

struct S_StrengthAgileWisdom {
    double strength = 0;
    double agile = 0;
    double wisdom = 0;
};

struct S_CardSkill {
    int id = 0;
    int level = 1;
};

struct S_CardConfig {
    int m_id = 0;
    std::string m_name;
    std::string m_desc;
    std::string m_comefrom;
    std::string m_useDes;
    int m_recommend = 0;
    int m_quality = 0;
    int m_type = 0;  // the main attribute: 1 strength, 2 agile, 3 wisdom
    int m_leader = 0;
    int m_advance = 0;
    int m_sell = 0;
    int m_hot = 0;
    int m_extra_exp = 0;
    int m_extra_gold = 0;
    int m_normal_attack_id = 0;
    std::string m_icon;
    std::string m_image;
    std::string m_thin;
    std::string m_icon_bg;
    std::string m_image_bg;
    std::string m_thin_bg;
    S_CardAttribute m_attribute;
    std::vector<S_CardSkill> m_skills;
    S_CardStarAward m_starAwards[2];  // of stars 2 and 3

    const S_CardStarAward& GetStarAward(int star) const;
    S_StrengthAgileWisdom GetStrengthAgileWisdom(const S_CardAttribute& attribute, int star, int level) const;
    S_StrengthAgileWisdom GetHeroStrengthAgileWisdom(int star, int level) const {
        return GetStrengthAgileWisdom(m_attribute, star, level);
    }
};

// The value of an attribute at a level.
double calc_card_attribute(double base, double growth, int level);

// The least and the most fragments that a card of this quality and star breaks into.
struct S_CardDecompose {
    int quality = 1;
    int star = 0;
    int min = 0;
    int max = 0;
};

// How many fragments it takes to compose a card.
struct S_CardCompose {
    int id = 0;
    int composeNum = 0;
};

class CardConfig : public Table<CardConfig> {
public:
    // The first function adds or replaces single cards; the other two replace their whole table.
    bool LoadCardConfig(const std::string& path);     // "card.xml"
    bool LoadCardDecompose(const std::string& path);  // "CardDecompose.xml"
    bool LoadCardCompose(const std::string& path);    // "CardCompose.xml"

    const S_CardConfig* FindCardConfig(int cardId) const;
    bool getCardNameByConfigId(int cardId, std::string& name) const;
    std::vector<int> GetAllID() const;
    int getCardQuality(int cardId) const;  // 0 for an unknown card
    std::string GetIconPath(int cardId) const;
    std::string GetName(int cardId) const;

    // Returns a random number between the least and the most fragments of a card; 0 if the table has no row.
    int GetCardDecomposePatch(int quality, int star) const;
    int GetMaxDecomposeFragment(int quality, int star) const;
    int GetCardComposeNum(int cardId) const;
    // Every card that can be composed, in file order.
    const std::vector<S_CardCompose>& GetComposeList() const { return m_compose; }

    static int getCardRace(int cardId);
    bool isCardAbleToTransform(int cardId) const;

private:
    const S_CardDecompose* findDecompose(int quality, int star) const;

    std::unordered_map<int, S_CardConfig> m_cards;
    std::vector<S_CardDecompose> m_decompose;
    std::vector<S_CardCompose> m_compose;
    std::unordered_map<int, int> m_composeNum;
};

// Part of the fixed interface, though the game doesn't call it: `GetHeroStrengthAgileWisdom`.
