// Shows a card's head, such as that of a player's leader, at a node's place. A new head replaces the old one.
//     m_leader.show(*this, part("icon"), report.leadConfigId, report.leadGrade);
#pragma once

#include "Classes/ui/SuperCard.h"

// Adds a card's head to `picture` as a child. Null without a picture, or if the table lacks the card.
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

    // Returns false, and shows no head, without a place or for a card that the table doesn't have.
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
