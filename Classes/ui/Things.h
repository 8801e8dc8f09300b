// The picture, name and details of everything that can be won, sent or sold; and a badge with a number.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "share/include/CardRecords.h"

enum class Thing { gold, gems, honor, card, item, equipment };

// Null, or an empty name, if the tables don't have the thing. Only cards, items and equipment have an id.
Ref<Node> pictureOf(Thing kind, int id = 0);
std::string nameOf(Thing kind, int id = 0);
// The kind of a gift in a letter or prize, from the server's number `kind`. Empty for an unknown number.
std::optional<Thing> thingOfGift(std::uint32_t kind);
// An amount with its currency: "200 gold".
std::string amountOf(Thing currency, int amount);

// Where the player tapped a thing. From `reward` and `chat`, a hero's page can't compose him from fragments.
enum class From {
    bag,     // owned by the player: `id` is the id of the card or equipment, not its config id
    album,   // a kind of thing, owned or not
    field,   // of another team, needed to evolve, or won in battle
    reward,  // a reward, or the leader of a friend or helper
    chat,    // a link; "back" opens the chat again
};
// Opens the details as a page of their own. Does nothing for a currency.
void openDetails(Thing kind, std::int64_t id, From from);
// Opens the details of a hero whose level and stars are known, such as another player's.
void openDetails(const CardData& hero, From from);

// A number on a small round badge. The badge is hidden if the number is 0.
class CountBadge : public Node {
public:
    explicit CountBadge(int count = 0);
    void setCount(int count);
    int count() const { return m_count; }

private:
    int m_count = -1;
};
