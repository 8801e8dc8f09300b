// What the card screens remember: chosen cards, pages and scroll positions. An id of 0 means none.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <set>

#include "Classes/core/state/State.h"
#include "engine/geometry.h"
#include "share/include/CardRecords.h"

struct MyCardsState {
    unsigned page = 1;
    bool pickForChat = false;  // the player picks a card to link in the chat
};
inline MyCardsState& myCardsState() {
    return state<MyCardsState>();
}

struct StrengthenState {
    std::uint32_t selectCardId = 0;
    std::optional<engine::Point> offset;           // scroll position of the strip of heads
    std::set<std::uint32_t> materials;             // at most five cards, to be consumed
    std::optional<std::set<std::uint32_t>> marks;  // cards ticked on the page of materials

    // Chooses the hero to be strengthened; 0: the first of the list. The materials stay.
    void select(std::uint32_t cardId) {
        selectCardId = cardId;
        offset.reset();
    }
};
inline StrengthenState& strengthenState() {
    return place<StrengthenState>();
}

inline int& g_selected_evolution_id = place<int, struct SelectedEvolutionId>();

struct TrainState {
    std::uint32_t selectCardId = 0;
};
inline TrainState& trainState() {
    return place<TrainState>();
}

struct DecomposeState {
    unsigned page = 1;
};
inline DecomposeState& decomposeState() {
    return state<DecomposeState>();
}

struct TransformState {
    std::uint32_t hero1Id = 0, hero2Id = 0;
    int entrancePos = 1;  // 1 or 2: the hero that is being chosen
};
struct TransformChoiceState {
    unsigned page = 1;
};
inline TransformChoiceState& transformChoiceState() {
    return state<TransformChoiceState>();
}
inline TransformState& transformState() {
    return place<TransformState>();
}

struct SkillState {
    std::uint32_t selectCardId = 0, selectSkillId = 0;
    engine::Point offset;  // scroll position of the strip of heads
};
inline SkillState& skillState() {
    return place<SkillState>();
}

// The card whose skills are listed.
struct CardSkillsState {
    CardData card;
};
inline CardSkillsState& cardSkillsState() {
    return place<CardSkillsState>();
}

struct AlbumState {
    int tab = 0;  // 0 to 4: all, blue, purple, orange, heroes with fragments
    int page = 0;
};
inline AlbumState& albumState() {
    return state<AlbumState>();
}

struct TeamState {
    bool skillTutorialDue = false;  // the home page suggests raising skills
    unsigned leaderPage = 1, memberPage = 1;
};
inline TeamState& teamState() {
    return state<TeamState>();
}
