// Counts the heroes in the album, and computes the bonus that they give.
#include "Classes/core/AlbumBonus.h"

#include "Classes/core/Rewards.h"
#include "share/include/CardConfig.h"

// Walks the composition list and counts the entries that have a card config under their quality
// and type, once for the album and again if `IsActiveCard` accepts them. The bonus of a type comes
// from `albumBonus`, given the same test.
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
    return albumBonus(cardType, IsActiveCard);
}
