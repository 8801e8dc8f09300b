// The home page: the player's team on a carousel, and buttons to the pages that make the team stronger.
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Carousel.h"
#include "Classes/ui/Things.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class TeamInfo : public Layer, public DesignerOwner, public CarouselDelegate, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void update(float) override;
    void bind(Bindings& file) override;

    void beforeMessage(e_command) override { m_needsRecount = true; }
    void OnMyTaskListCallback(ResultMyTask&) override { showTodaysGift(); }
    // After a reconnect: the team may have changed on another device.
    void OnMyEquipListCallback(AckMyEquip&) override { showTeam(); }

    // --- CarouselDelegate
    void memberNodeTouched(int cardId, unsigned place) override;
    void middleMemberChanged(int, unsigned) override {}

private:
    // An animation with a badge that counts the finished tasks of a list.
    struct Counter {
        Ref<Node> animation;
        Ref<CountBadge> badge;
    };
    Counter makeCounter(const char* animation, const Node& place);
    void showNumbers();
    bool showTodaysGift();
    void showTeam();
    void showWebview();
    void addInviteButton();
    void suggestSkills();
    void openAlbum();

    Ref<ControlButton> m_dailyActivity;
    Ref<Sprite> m_baoxiang;
    Ref<TextLabel> m_powerNum, m_id;
    Ref<Carousel> m_ring;
    Counter m_chest, m_activity;
    bool m_needsRecount = false;  // a message may have changed the tasks or the team's power
};
