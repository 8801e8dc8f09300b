// The page where the team's heroes get their equipment. It shows the team, the equipment of the chosen hero,
// and his attributes.
#pragma once

#include <array>

#include "Classes/core/TeamManager.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Carousel.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class EquipmentEquipArmy : public Layer,
                           public DesignerOwner,
                           public CarouselDelegate,
                           public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void memberNodeTouched(int cardId, unsigned place) override;
    void middleMemberChanged(int cardId, unsigned place) override;
    // After a reconnect: the team may have changed on another device.
    void OnMyEquipListCallback(AckMyEquip&) override { showTeam(); }

private:
    static constexpr int kPlaces = TeamManager::kPositions, kSlots = TeamManager::kSlots;
    struct Place {
        Ref<ControlButton> button;
        Ref<Sprite> glow;
        Ref<Node> head;
    };
    struct Slot {
        Ref<ControlButton> button;
        Ref<Sprite> add, levelPlate;
        Ref<TextLabel> level, unlockTip;
        Ref<Node> piece;

        bool isLocked() const { return unlockTip->isVisible(); }
    };

    void addLocks();
    void showTeam();
    void showHead(int place);
    void buildRing();

    // --- the chosen hero
    void chooseHead(int place);
    void select(int place);
    void showSlot(Slot& slot, std::uint32_t equipId);
    void showNumbers(const CardEquips* member);

    // --- buttons that lead to other screens
    void changeHero(int place);
    void openSlot(int slot);

    std::array<Place, kPlaces> m_places;
    std::array<Slot, kSlots> m_slots;
    std::array<Ref<TextLabel>, 2> m_pveTitles, m_pvpTitles;
    std::array<Ref<TextLabel>, 13> m_numbers;
    Ref<ControlButton> m_teamSwitch, m_changeButton;
    Ref<Sprite> m_highlight;
    Ref<Carousel> m_ring;
};
