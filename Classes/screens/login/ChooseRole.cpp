// The page where a new player chooses his first hero.
#include "Classes/screens/login/ChooseRole.h"

#include <algorithm>

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Starters.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/ui/Arrows.h"
#include "Classes/ui/TalkBox.h"
#include "engine/action.h"
#include "share/include/FresherConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Shows the free heroes as cards on a ring and keeps the hero in front as the choice. The choice
// lives in the login state and is reached by reference, so it outlasts the page and is found again
// on a later visit. Entering the page builds the ring around it; each turn of the ring reports the
// new front card, which is stored and then shown by name and description.
int& choice() {
    return loginState().selectRoleId;
}

}  // namespace

int ChooseRole::getSelectRoleId() {
    return choice();
}

void ChooseRole::bind(Bindings& file) {
    file.member("description", m_description);
    for (const Starter& starter : kStarters)
        file.member(starter.name, m_names[starter.green]);  // only the first three heroes have labels
    file.button("nextCallback", [this] { nextStepCallback(); });
}

void ChooseRole::onEnter() {
    Layer::onEnter();
    // Has to come first: it binds the labels that showChoice uses below.
    loadDesignerFile(*this, "select_role_ccbi");

    auto ring = Carousel::create({640, 500}, {320, 75}, 224, 75, 3);
    ring->set_delegate(this);
    ring->setMinimumScaleValue(0.2f);
    ring->setPosition(0, 400);
    addChild(ring, 1);

    std::vector<int> order;  // a hero chosen on an earlier visit comes first
    for (const Starter& starter : kFreeStarters)
        order.push_back(starter.green);
    const auto chosen = std::ranges::find(order, choice());
    // Moves only the chosen hero: with heroes A, B, C and C chosen, the order becomes C, A, B.
    // Without an earlier choice the second hero is taken, so the list needs at least two.
    if (chosen != order.end())
        std::rotate(order.begin(), chosen, chosen + 1);
    else
        choice() = order[1];
    for (const int card : order)
        ring->addMemberWithCardId(card, true, 3, 0, false);
    // The index is 0 after an earlier choice and 1 for the default.
    ring->setMiddleMember(static_cast<int>(std::ranges::find(order, choice()) - order.begin()), false);
    showChoice();

    const auto arrowAt = [this](const char* key, Point place) {
        const auto arrow = create<Sprite>();
        arrow->setFile(designerFileOf(key));
        arrow->setPosition(place);
        arrow->runAction(forever(sequence({fadeOut(0.8f), fadeIn(0.8f)})));
        addChild(arrow, 2);
        return arrow;
    };
    const Arrows arrows(arrowAt("map_s_button2_png", {16.6f, 642.8f}),
                        arrowAt("map_s_button_png", {624.2f, 642.8f}));
    arrows.turn(*ring, [ring = ring.get()](int step) { ring->turn(step); });
}

// Reached through turnsTo as well, so both ring events update the choice.
void ChooseRole::middleMemberChanged(int cardConfigId, unsigned) {
    choice() = cardConfigId;
    showChoice();
}

void ChooseRole::showChoice() {
    for (const auto& [card, name] : m_names)
        name->setVisible(card == choice());
    // For a hero who isn't among the free ones the previous description stays.
    const auto starter = std::ranges::find(kFreeStarters, choice(), &Starter::green);
    if (starter != kFreeStarters.end())
        m_description->setText(LocalizedText(starter->description));
}

void ChooseRole::nextStepCallback() {
    auto talk = create<TalkBox>();
    talk->AddContent(FresherConfig::GetInstance()->GetLocaleContent("4_6_1"));
    // Nothing is handed over to the next scene, as the choice is already in the login state.
    talk->SetFinishHandler([] { JumpScene(SCENE_REGISTER_NAME); });
    addChild(talk, 1000);
}
