// Tutorial of the album, on the first visit: a hero is put together from fragments.
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Sounds.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/text_format.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

namespace {

// Builds the album lesson, in which one fixed hero is put together. Only the second step acts:
// compose plays the effects, flies a temporary card to its place in the album, leaves a lasting
// one there and ends when the player confirms a message.
constexpr int kComposed = 131031, kEffectOrder = 100;

void play(LessonPage& page, const char* name, Point place, float removeTime = 0) {
    // An animation that can't be created is left out, and the lesson goes on without it.
    if (const auto animation = CreateAnimation(LookupAnimationConfigByName(name), removeTime)) {
        animation->setPosition(place);
        page.addChild(animation, kEffectOrder);
    }
}

void showComposed(const std::function<void()>& done) {
    ShowAlertView(formatText(LocalizedText("compose_success"), LocalizedText("quality3"),
                             CardConfig::GetInstance()->GetName(kComposed)),
                  {{LocalizedText("alertview_confirm"), done}});
}

// The hero appears in the middle, flies to his place in the album and fades into it.
void compose(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    const Size window = director().designSize();
    const Point middle{window.width / 2, window.height / 2};
    playSound(kDrawSound);
    play(page, "compose_1", middle);
    play(page, "compose_2", middle, 1);
    const auto card = SuperCard::CreateCard(kComposed, 1);
    // Without a card there is no flight, but the message still appears, and its button ends the
    // step.
    if (!card)
        return showComposed(done);
    card->setPosition(middle);
    card->setScale(0.5f);
    card->setVisible(false);
    page.addChild(card, 1);
    const Point home = page.placeOf("headPic");
    // The action that holds this callback runs on the card itself. A bare pointer keeps the card
    // from owning an action that in turn owns the card.
    const auto arrive = [&page, card = card.get(), home] {
        play(page, "gold_frame", home);
        // A second card stays in the album, because the one that flew here fades out and is
        // removed.
        page.put(SuperCard::CreateCard(kComposed, 1), "headPic", 0.44f);
        card->RunActionForEverySpriteWithoutStars(fadeOut(0.3f));
    };
    // The card appears after 1 second, waits 1.5 and flies for 0.1, so it arrives at 2.6 seconds.
    // It then grows for 0.3 seconds, just as long as the fade begun by arrive, and the message
    // follows at 3.1. Removal has to come last, since the sequence runs on this card.
    card->runAction(
        sequence({delay(1), show(), delay(1.5f), moveTo(0.1f, home), call(arrive), scaleTo(0.3f, 0.55f),
                  delay(0.2f), call([done] { showComposed(done); }), removeSelf()}));
}

}  // namespace

std::vector<LessonStep> composing() {
    return {{.page = "boot_tj1", .tap = kGoOn},
            {.page = "boot_tj2", .tap = {.button = {"btn1", "btn2"}}, .act = compose},
            {.page = "boot_tj3", .talk = {"6_1_3"}},
            {.page = "boot_tj4", .tap = kGoOn},
            {.page = "boot_tj5", .tap = kGoOn},
            {.page = "boot_tj6", .tap = kGoOn},
            {.page = "boot_tj7", .tap = kGoOn}};
}
