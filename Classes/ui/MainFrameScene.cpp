// The frame around a screen.
#include "Classes/ui/MainFrameScene.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/PlayerInfoLayer.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/clock.h"

namespace {

struct Arrival {
    SCENE_ID page = SCENE_NONE;
    double at = -1000;  // steady seconds
    bool isBack = false;
} latest;

// Who goes on comes from the page before; who goes back, from one that lay further on.
void noteArrival() {
    const GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    latest = {scenes.GetCurrentSceneID(), steadySeconds(), latest.page != scenes.pageBefore()};
}

}  // namespace

bool isStillGoingBack() {
    constexpr double kNextTap = 1;  // seconds
    return latest.isBack && steadySeconds() - latest.at < kNextTap;
}

void MainFrameScene::onEnter() {
    Layer::onEnter();
    const Point centre{contentSize().width / 2, contentSize().height / 2};
    if (const auto background = create_sprite("back_all_png")) {
        background->setPosition(centre);
        addChild(background, -10);
    }
    if (m_parts.fireflies)
        if (const auto fireflies = CreateAnimation(LookupAnimationConfigByName("firefly"))) {
            fireflies->setPosition(centre);
            addChild(fireflies);
        }
    if (m_parts.playerBar)
        addChild(create<PlayerInfoLayer>(), 11, kPlayerBar);  // its box covers the lower bar
    if (m_parts.downBar) {
        const auto bar = create<DownBar>();
        addChild(bar, 10, kDownBar);
        MailManager::GetInstance()->registerWithTarget([bar = Weak<DownBar>(bar)] {
            if (bar)
                bar->getNewMail();
        });
    }
    if (m_content)
        addChild(m_content);
    noteArrival();
}

void MainFrameScene::onExit() {
    removeAllChildren();
    Layer::onExit();
}
