// The album's bonus.
#include "Classes/core/AlbumBonus.h"

#include "Classes/core/Rewards.h"
#include "share/include/CardConfig.h"

SignAmountInfo countAlbum() {
    SignAmountInfo counts;
    for (const S_CardCompose& entry : CardConfig::GetInstance()->GetComposeList())
        if (const S_CardConfig* card = CardConfig::GetInstance()->FindCardConfig(entry.id)) {
            const S_TujianPlusKey key{.quality = card->m_quality, .cardType = card->m_type};
            ++counts.m_allAmount[key];
            if (IsActiveCard(card->m_id))
                ++counts.m_signAmount[key];
        }
    return counts;
}

S_TujianPlus GetSignAdditionAttribute(int cardType) {
    S_TujianPlus sum;
    if (cardType < 1 || cardType > 3)
        return sum;
    for (const auto& [key, count] : countAlbum().m_signAmount) {
        const S_TujianPlus* each =
            TujianPlusConfig::GetInstance()->FindTujianPlusConfig(key.quality, key.cardType);
        if (!each || key.cardType != cardType)
            continue;
        const int cards = static_cast<int>(count);
        sum.life_plus += each->life_plus * cards;
        sum.gongsu_plus += each->gongsu_plus * cards;
        sum.fashang_plus += each->fashang_plus * cards;
    }
    return sum;
}
