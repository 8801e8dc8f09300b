// A row of the player's heroes.
#include "Classes/screens/cards/MyCardCell.h"

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/CardState.h"
#include "Classes/ui/Screen.h"
#include "share/include/CardFormula.h"
#include "share/include/GlobalConfig.h"

namespace {

// Shows one of the player's heroes as a row and answers its buttons. `show` stores the card's id
// and fills the widgets, and the buttons work with that id, so a row can be used again for another
// card. Opening and breaking up are passed on to `opened` and `decomposed`, while training and
// transforming leave the id in shared state and jump to another screen.
constexpr int kWorkshopSound = 74;
// The lowest quality at which the transform button can appear; the card's config must allow it as
// well.
constexpr int kTransformQuality = 4;

}  // namespace

void MyCardCell::bind(Bindings& file) {
    file.member("icon", m_icon);
    file.member("memberLogo", m_memberLogo);
    file.member("name", m_name);
    file.member("level", m_level);
    file.member("fighting", m_fighting);
    file.member("price", m_price);
    file.member("exp", m_exp);
    file.member("cardUseDes", m_cardUseDes);
    file.member("btntransform", m_btntransform);
    // The id is read on the click, not on binding, so this one binding serves whichever card the
    // row shows.
    file.button("OnHeroButtonClicked", [this] { opened(m_card_id); });
    file.button("cultureBtnClick", [this] { train(); });
    file.button("transformcallback", [this] { transform(); });
    file.button("OnDecomposeButtonClicked", [this] {
        playClick();
        decomposed(m_card_id);
    });
}

bool MyCardCell::init() {
    return loadDesignerFile(*this, "hero_list_item_ccbi") != nullptr;
}

void MyCardCell::show(std::uint32_t cardId) {
    m_card_id = cardId;
    if (m_head)
        m_head->removeFromParent();
    // The old head has to go first, or heads would pile up in a row that is used again. The
    // pointer is cleared too, because `show` may return before it makes a new head.
    m_head = nullptr;
    const CardData* card = my_card_data_manager.GetByID(cardId);
    const S_CardConfig* config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    // A row whose card or config isn't found hides itself; the next valid id makes it visible
    // again.
    setVisible(config != nullptr);
    if (!config)
        return;
    m_head = SuperCard::CreateHead(config->m_id, static_cast<int>(card->star));
    if (m_head && m_icon) {
        m_head->setPosition(m_icon->position());
        addChild(m_head);
    }
    const int level = static_cast<int>(card->level);
    write(m_name, config->m_name);
    write(m_level, formatText("%d", level));
    write(m_fighting, formatText("%d", static_cast<unsigned>(GetCardProperty::getCardFighting(card))));
    write(m_price, formatText("%d", GlobalConfig::GetInstance()->CalcCardPrice(config->m_quality, level,
                                                                               config->m_extra_gold)));
    write(m_exp, formatText("%d", compute_strengthen_exp_contribution(static_cast<int>(card->quality), level,
                                                                      config->m_extra_exp)));
    write(m_cardUseDes, config->m_useDes);
    const OneTeam* team = g_team_manager.getNowTeam();
    // The logo marks only the leader of the current team, not its other members. Without a team it
    // is hidden.
    if (m_memberLogo)
        m_memberLogo->setVisible(team && team->leaderCardId == cardId);
    if (m_btntransform)
        m_btntransform->setVisible(static_cast<int>(card->quality) >= kTransformQuality &&
                                   CardConfig::GetInstance()->isCardAbleToTransform(config->m_id));
}

void MyCardCell::train() {
    playSound(kWorkshopSound);
    const CardData* card = my_card_data_manager.GetByID(m_card_id);
    // A card that is gone and one below the lowest level get the same notice. With a limit of 20,
    // level 19 is refused and level 20 goes on.
    if (!card ||
        static_cast<int>(card->level) < GlobalConfig::GetInstance()->FindByKeyAsInt("min_train_level"))
        return ShowLightweightNotification(LocalizedText("train_error_limit"));
    // Must be set before the jump, since the training page takes the id over, and clears it, in
    // its `init`.
    trainState().selectCardId = m_card_id;
    JumpScene(SCENE_CARD_TRAIN);
}

void MyCardCell::transform() {
    playClick();
    // Assigns a whole new state, so fields that aren't named here return to their defaults and
    // nothing of an earlier visit remains.
    transformState() = {.hero1Id = m_card_id, .returnScene = SCENE_MY_CARDS};
    JumpScene(SCENE_TRANSFORM);
}
