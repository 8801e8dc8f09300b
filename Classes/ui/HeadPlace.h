// The head of somebody's leader, where a layout has a place for it; the next one replaces it.
//     m_leader.show(*this, part("icon"), report.leadConfigId, report.leadGrade);
#pragma once

#include "Classes/ui/SuperCard.h"

// On the picture itself, and of its scale; null for a card that the table doesn't know.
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

    // False for a card that the table doesn't know: the place stays as it is.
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
