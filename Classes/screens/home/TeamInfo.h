// The home page: the player's team on its ring, and the ways to everything that makes it stronger.
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/ui/Carousel.h"
#include "Classes/ui/Things.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class TeamInfo : public Layer, public DesignerOwner, public CarouselDelegate {
public:
    void onEnter() override;
    void onExit() override;
    void update(float) override;
    void bind(Bindings& file) override;

    // --- CarouselDelegate
    void memberNodeTouched(int cardId, unsigned place) override;
    void middleMemberChanged(int, unsigned) override {}

private:
    // An animation with a badge that counts finished tasks.
    struct Counter {
        Ref<Node> animation;
        Ref<CountBadge> badge;
        int count = 0;
    };
    Counter countTasks(int entrance, const char* animation, const Node* place, bool onlyWithTasks);
    void buildRing();
    void showAwards();
    void showWebview();
    void addInviteButton();
    void askForSkills();
    void openAlbum();

    Ref<ControlButton> m_dailyActivity;
    Ref<Sprite> m_baoxiang;
    Ref<TextLabel> m_powerNum, m_id;
    Ref<Carousel> m_ring;
    Counter m_chest, m_activity;
};
