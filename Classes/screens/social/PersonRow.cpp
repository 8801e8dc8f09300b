// A row for a player.
#include "Classes/screens/social/PersonRow.h"

#include "Classes/core/TextHelpers.h"
#include "share/include/PlayerLevelConfig.h"

// Fills a row in one of two forms: with details it shows name, level, last login and the leader's
// head, without them just the id. Visibility is set for both forms, so a row can change from one
// to the other.
void PersonRow::show(std::uint32_t playerId, const FriendDetail* details) {
    m_id = playerId;
    for (const char* const known : {"loginText", "time", "level", "playerLevel", "headBtn"})
        setShown(known, details != nullptr);
    setShown("text2", !details);
    // Without details an empty card is used, so the head is set in either case and doesn't keep a
    // former player's picture.
    const CardData leader = details ? details->leaderCard : CardData{};
    m_head.show(*this, part("headIco"), static_cast<int>(leader.configId), static_cast<int>(leader.star));
    if (!details)
        return setText("name", std::to_string(playerId));
    // The level isn't part of the details; it is derived from the experience.
    const int level = PlayerLevelConfig::GetInstance()->GetPlayerLevel(static_cast<int>(details->exp));
    setText("name", details->name);
    setText("level", std::to_string(level));
    setText("playerLevel", std::to_string(level));
    setText("time", lastLoginText(details->lastLoginTime));
}
