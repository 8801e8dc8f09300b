// A card's head, such as that of a player's leader, at a layout's place for it. A new head replaces the old.
//     m_leader.show(*this, part("icon"), report.leadConfigId, report.leadGrade);
#pragma once

#include "Classes/ui/SuperCard.h"

// Adds a head as a child of `picture`, whose scale it shares. Null for a card that the table doesn't have.
inline Ref<SuperCard> addHead(Node* picture, int cardConfigId, int stars) {
    const auto head = picture ? SuperCard::CreateHead(cardConfigId, stars) : nullptr;
    if (head) {
        head->setPosition(Rect(Point{}, picture->contentSize()).centre());
        picture->addChild(head);
    }
    return head;
}

struct HeadPlace {
    Ref<SuperCard> head;

    // Returns false for a card that the table doesn't have: the place then stays empty.
    bool show(Node& parent, const Node* place, int cardConfigId, int stars) {
        if (head)
            head->removeFromParent();
        head = place ? SuperCard::CreateHead(cardConfigId, stars) : nullptr;
        if (!head)
            return false;
        head->setPosition(place->position());
        parent.addChild(head, 1);
        return true;
    }
};
