// A toast: a short text that stays for a while, then rises and fades.
#include "Classes/ui/LightweightNotification.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "engine/action.h"
#include "engine/director.h"

namespace {

bool isTitle() {
    return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_COVER;
}

}  // namespace

void LightweightNotification::show(const std::string& text, int style) {
    constexpr int kLowest = 100'000, kHighest = 1'000'000;
    static int zOrder = kLowest;
    Scene* const scene = director().runningScene();
    if (text.empty() || !scene || GameSceneManager::SharedGameSceneManager()->isOpeningTitle())
        return;
    if (LightweightNotification* const old = shown()) {
        old->m_isSeen = true;
        old->removeFromParent();
    }
    scene->addChild(create<LightweightNotification>(text, style), zOrder++, kTag);
    if (zOrder > kHighest)
        zOrder = kLowest;
}

LightweightNotification* LightweightNotification::shown() {
    Scene* const scene = director().runningScene();
    return scene ? dynamic_cast<LightweightNotification*>(scene->childByTag(kTag)) : nullptr;
}

void LightweightNotification::moveUp() {
    constexpr float kOverBox = 230;
    LightweightNotification* const toast = shown();
    if (!toast || std::exchange(toast->m_isMoved, true))
        return;
    for (const auto& part : toast->children())
        part->setPositionY(part->position().y + kOverBox);
}

void LightweightNotification::keepOff(const Rect& changed) {
    const LightweightNotification* const toast = shown();
    if (!toast || !toast->m_bg)
        return;
    const Rect covered =
        toast->m_bg->toWorld().apply(Rect({}, toast->m_bg->contentSize())).intersection(changed);
    if (covered.width > 0 && covered.height > 0)
        moveUp();
}

void LightweightNotification::bind(Bindings& file) {
    file.member("content", m_content);
    file.member("bg", m_bg);
}

void LightweightNotification::onEnter() {
    Layer::onEnter();
    runAction(sequence({delay(0.1f), call([this] { m_isSeen = true; })}));
    loadDesignerFile(*this, "popbox_small_ccbi");
    if (m_style == 1)
        m_content->setColor(colours::bad);
    else if (m_style == 2)
        m_content->setColor(colours::good);
    m_content->setText(m_text);
    setContentSize(m_bg->contentSize());
    for (Node* const part :
         {static_cast<Node*>(this), static_cast<Node*>(m_bg), static_cast<Node*>(m_content)})
        part->setRealTime(true);  // a battle's higher speed doesn't shorten the time to read

    // Time to read: the eye needs a moment to find the toast, then a time for each byte. A Chinese character
    // has three bytes and says about as much as three letters.
    constexpr float kShortest = 0.8f, kLongest = 4, kUntilSeen = 0.4f, kSecondsPerByte = 0.05f;
    const float wait =
        std::clamp(kUntilSeen + static_cast<float>(m_text.size()) * kSecondsPerByte, kShortest, kLongest);
    runAction(
        sequence({delay(wait), easeOut(moveBy(0.8f, {0, 100}), 3), call([this] { removeAllChildren(); })}));
    for (Node* part : {static_cast<Node*>(m_bg), static_cast<Node*>(m_content)})
        part->runAction(sequence({delay(wait), easeOut(fadeOut(1.6f), 3)}));
}

// A page may change as soon as its toast appears. The toast then follows to the next page, unless
// that one shows a toast of its own, or is the title after a logout.
void LightweightNotification::onExit() {
    Layer::onExit();
    if (m_isSeen || isTitle())
        return;
    static int owner;
    director().timers().start(&owner, "follow", {.repeats = 0, .realTime = true},
                              [text = m_text, style = m_style](float) {
                                  if (!shown())
                                      show(text, style);
                              });
}
