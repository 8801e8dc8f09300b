// The frame around most screens.
#include "Classes/ui/MainFrameScene.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/PlayerInfoLayer.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/clock.h"

namespace {

double arrival = -1000;  // when a framed page was last opened, by the steady clock

}  // namespace

bool isStillGoingBack() {
    constexpr double kNextTap = 1;  // seconds
    return GameSceneManager::SharedGameSceneManager()->hasComeBack() && steadySeconds() - arrival < kNextTap;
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
        addChild(create<PlayerInfoLayer>(), 11, kPlayerBar);  // the player's details must cover the lower bar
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
    arrival = steadySeconds();
}

void MainFrameScene::onExit() {
    removeAllChildren();
    Layer::onExit();
}
