// What can be won, sent and sold: its picture and its name, by kind and number.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "share/include/CardRecords.h"

enum class Thing { gold, gems, honor, card, item, equipment };

// Null, and empty, when the tables don't know it. Only cards, items and equipment have an id.
Ref<Node> pictureOf(Thing kind, int id = 0);
std::string nameOf(Thing kind, int id = 0);
// What a letter or a prize brings, by the number that the server has for its kind.
std::optional<Thing> thingOfGift(std::uint32_t kind);
// An amount with its currency, as one text: "200 gold".
std::string amountOf(Thing currency, int amount);

// Where one comes upon a thing decides what its details offer.
enum class From {
    bag,     // the player's own: `id` is the one of the card or the piece itself
    album,   // a kind that can be collected: heroes are put together from their fragments there
    field,   // of another team, or wanted for a new form
    reward,  // only looked at
    chat,    // a link; the way back opens the chat again
};
// The details as a page of their own. Gold and the like have none; then nothing happens.
void openDetails(Thing kind, std::int64_t id, From from);
// A hero whose level and stars are known. One with an id that doesn't come from the bag is somebody else's.
void openDetails(const CardData& hero, From from);

// A number on a small round sign; it hides when there is nothing to count.
class CountBadge : public Node {
public:
    explicit CountBadge(int count = 0);
    void setCount(int count);
    int count() const { return m_count; }

private:
    int m_count = -1;
};
