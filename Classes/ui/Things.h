// What can be won, sent and sold: its picture and its name, by kind and number.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"

enum class Thing { gold, gems, honor, card, item, equipment };

// Null, and empty, when the tables don't know it. Only cards, items and equipment have an id.
Ref<Node> pictureOf(Thing kind, int id = 0);
std::string nameOf(Thing kind, int id = 0);
// An amount with its currency, as one text: "200 gold".
std::string amountOf(Thing currency, int amount);

// A number on a small round sign; it hides when there is nothing to count.
class CountBadge : public Node {
public:
    explicit CountBadge(int count = 0);
    void setCount(int count);
    int count() const { return m_count; }

private:
    int m_count = -1;
};
