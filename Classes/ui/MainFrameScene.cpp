// The frame around most screens.
#include "Classes/ui/MainFrameScene.h"

#include "Classes/core/MailManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/DownBar.h"
#include "Classes/ui/PlayerInfoLayer.h"
#include "Classes/ui/SuperAnimation.h"

// Puts the frame's parts together each time the layer enters the stage, and takes them down when
// it leaves. `m_parts` decides which optional parts appear, and the content is added last, if
// there is any.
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
        // The callback is handed to the mail manager and holds the bar weakly, so it does nothing
        // once the bar is gone.
        MailManager::GetInstance()->registerWithTarget([bar = Weak<DownBar>(bar)] {
            if (bar)
                bar->getNewMail();
        });
    }
    if (m_content)
        addChild(m_content);
}

void MainFrameScene::onExit() {
    // `onEnter` adds everything anew, so children left here would appear twice on a return. The
    // content itself survives through `m_content`.
    removeAllChildren();
    Layer::onExit();
}
