// A hero's page: chooses the card that is shown, and leads to other screens.
#include "Classes/screens/cards/CardInfoLayer.h"

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/CardConfig.h"
#include "share/include/CardUpgradeConfig.h"

namespace {

// Shows one hero, either as a page of its own or inside a panel. Entry is through init: it finds
// the hero in the tables, loads the layout, which fills the members through bind, and has
// chooseCard settle m_card. Attributes, picture, skills and buttons are drawn after that, because
// they depend on the chosen card. If findCard has no real card to offer, m_card becomes a
// placeholder with id 0, and the buttons for growth stay hidden. Those buttons prepare the next
// screen's state before they jump to it.
constexpr int kTransformQuality = 4;
constexpr float kSkillScale = 0.8f;
// The parts that appear together on the player's own cards. A name added here is bound, shown and
// hidden by the existing loops. The transform button isn't in the list, since it also has to be
// enabled or disabled.
constexpr const char* kWaysToGrow[] = {"jump_decompose_bg",
                                       "jump_decompose_btn",
                                       "jump_decompose_label",
                                       "jump_strengthen_btn",
                                       "jump_strengthen_label",
                                       "trainButtonBg",
                                       "trainBtn",
                                       "train_label",
                                       "trainsformButtonBg",
                                       "transform_label"};

}  // namespace

void CardInfoLayer::bind(Bindings& file) {
    // Each name is paired with the address of its member, so that the loop binds the member itself
    // and not a copy.
    const std::pair<const char*, Ref<TextLabel>*> labels[] = {{"name", &m_name},
                                                              {"level", &m_level},
                                                              {"life", &m_life},
                                                              {"attrack", &m_attrack},
                                                              {"defense", &m_defense},
                                                              {"skillDefense", &m_skillDefense},
                                                              {"firstHand", &m_firstHand},
                                                              {"fighting", &m_fighting},
                                                              {"useDes", &m_useDes},
                                                              {"useText", &m_useText},
                                                              {"power", &m_power},
                                                              {"agile", &m_agile},
                                                              {"intelligence", &m_intelligence},
                                                              {"addPower", &m_addPower},
                                                              {"agileAdd", &m_agileAdd},
                                                              {"addIntelligence", &m_addIntelligence}};
    for (const auto& [name, place] : labels)
        file.member(name, *place);
    file.member("headPic", m_headPic);
    m_skills.bind(file);
    // Sized before the loop: growing the vector inside it could move elements that have already
    // been handed to the file.
    m_waysToGrow.resize(std::size(kWaysToGrow));
    for (std::size_t i = 0; i < std::size(kWaysToGrow); ++i)
        file.member(kWaysToGrow[i], m_waysToGrow[i]);
    file.member("transformBtn", m_transformBtn);
    file.member("exchangeButtonBg", m_exchangeBack);
    file.member("exchange_label", m_exchangeText);
    m_wayBack.resize(2);
    file.member("return_btn", m_wayBack[0]);
    file.member("return_text", m_wayBack[1]);
    file.button("returnCallback", [this] { goBack(); });
    file.button("jump_strengthen_btn_click", [this] { strengthen(); });
    file.button("jump_decompose_btn_click", [this] { decompose(); });
    // The handler reads the card's id when it is pressed. While bind runs, chooseCard hasn't set
    // the card yet.
    file.button("trainCallback", [this] { trainCard(m_card.id); });
    file.button("transformcallback", [this] { transform(); });
    bindCompose(file);
}

bool CardInfoLayer::init() {
    m_config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(m_state.configId));
    if (!m_config) {  // the id comes from a wrong link in the chat, or from a server with newer tables
        logWarning("card details: the tables have no card %d", m_state.configId);
        if (m_panel == Panel::none)
            ShowLightweightNotification(LocalizedText("card_unknown"));
        return m_panel != Panel::none;  // a page doesn't open, a panel stays empty
    }
    if (m_panel == Panel::none)
        addBackground(*this);
    loadDesignerFile(*this, "details_of_the_card_ccbi");
    chooseCard();
    // A panel sits inside another screen, so it gets no button to go back.
    for (const auto& part : m_wayBack)
        part->setVisible(m_panel == Panel::none);
    showAttributes();
    showPicture();
    showSkillIcons(m_skills.pictures(), m_card, kSkillScale);
    m_skills.show(m_card.skills, static_cast<int>(m_card.star));
    updateComposeState();
    hearReplies(*this);
    // The entry serves init alone. chooseCard reads it, so that method can't be called again after
    // this point.
    m_config = nullptr;
    return true;
}

// Tries the sources in order: another player's card from the state, the selected card, then the
// first of the player's cards with the same hero. Panels get null, as does a friend's card without
// data, so that the player's own copy isn't shown in its place. The pointer leads into the state
// or the card manager, and the callers copy the card at once.
const CardData* CardInfoLayer::findCard() const {
    if (m_panel != Panel::none)
        return nullptr;
    if (m_state.theirs.id != 0)
        return &m_state.theirs;
    if (m_state.enterMode == ENTER_MODE_FRIEND_CARD)
        return nullptr;
    const CardData* chosen = my_card_data_manager.GetByID(m_state.cardId);
    // The selected id may belong to another hero. If it leads to a card of hero 12 while the page
    // asks for hero 15, it is ignored, and the loop below looks for a 15.
    if (chosen && chosen->configId == m_state.configId)
        return chosen;
    for (const std::uint32_t id : my_card_data_manager.GetAllID())
        if (const CardData* card = my_card_data_manager.GetByID(id);
            card && card->configId == m_state.configId)
            return card;
    return nullptr;
}

void CardInfoLayer::chooseCard() {
    if (const CardData* card = findCard(); card && card->id != 0) {
        m_card = *card;
        return;
    }
    // The placeholder keeps id 0, which other methods read as "not owned". Life and quality come
    // from the tables, the experience is worked out from the level, and every skill starts at
    // level 1.
    m_card = {.configId = m_state.configId,
              .life = static_cast<std::uint32_t>(m_config->m_attribute.life),
              .exp = static_cast<std::uint32_t>(
                  CardUpgradeConfig::GetInstance()->LevelToTotalExp(static_cast<int>(m_state.level))),
              .quality = static_cast<std::uint32_t>(m_config->m_quality),
              .star = m_state.star,
              .level = m_state.level};
    for (const S_CardSkill& skill : m_config->m_skills)
        m_card.skills.push_back({.skillId = static_cast<std::uint32_t>(skill.id), .skillLevel = 1});
}

// Shows the buttons for growth on the player's own cards, and the button for composing a hero if
// `exchangeMode` is set. Shows no buttons on panels, or for cards of friends or from the chat.
void CardInfoLayer::showWaysToGrow() {
    const bool isOffered = m_panel == Panel::none && m_state.enterMode != ENTER_MODE_FRIEND_CARD &&
                           m_state.enterMode != ENTER_MODE_CHAT;
    // An id of 0 means the placeholder, and an id in `theirs` means that the card belongs to
    // someone else. Neither can be trained or taken apart here.
    const bool isOwn = isOffered && m_card.id != 0 && m_state.theirs.id == 0;
    const int kind = static_cast<int>(m_card.configId);
    for (const auto& part : m_waysToGrow)
        part->setVisible(isOwn);
    m_transformBtn->setVisible(isOwn);
    // An own card of quality 3 still shows the button, but disabled. The same goes for a card that
    // the tables don't allow to transform.
    m_transformBtn->setEnabled(static_cast<int>(m_card.quality) >= kTransformQuality &&
                               CardConfig::GetInstance()->isCardAbleToTransform(kind));
    // The card's id isn't tested here, so that a hero the player doesn't own yet can be composed.
    // Whether the button can be pressed is decided in updateComposeState.
    for (Node* const part : std::initializer_list<Node*>{m_exchange_btn, m_exchangeBack, m_exchangeText})
        part->setVisible(isOffered && m_state.exchangeMode && !is_monster_card(kind));
}

// --- buttons that lead to other screens

void CardInfoLayer::goBack() {
    GameSceneManager::SharedGameSceneManager()->goBack();
    if (m_state.enterMode == ENTER_MODE_CHAT)
        socialHooks().reopenChat(std::nullopt);
}

void CardInfoLayer::strengthen() {
    // The choice is stored before the jump, so that the next screen finds it.
    strengthenState().select(m_card.id);
    JumpScene(SCENE_STRENGTHEN);
}

void CardInfoLayer::decompose() {
    playSound(kWorkshopSound);
    // The reset drops any earlier choice. Unlike the other ways to grow, this one doesn't pass on
    // the hero shown here.
    decomposeState() = {};
    JumpScene(SCENE_DECOMPOSE);
}

void CardInfoLayer::transform() {
    playSound(kWorkshopSound);
    // Assigning a whole new state also puts its other fields back to their defaults, so nothing
    // stays from an earlier visit.
    transformState() = {.hero1Id = m_card.id};
    JumpScene(SCENE_TRANSFORM);
}
