// A hero in full: which card is shown, and the ways to other screens.
#include "Classes/screens/cards/CardInfoLayer.h"

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/CardConfig.h"
#include "share/include/CardUpgradeConfig.h"

namespace {

constexpr int kTransformQuality = 4;
constexpr float kSkillScale = 0.8f;
constexpr const char* kWaysToGrow[] = {"exchangeButtonBg",      "exchange_label",       "jump_decompose_bg",
                                       "jump_decompose_btn",    "jump_decompose_label", "jump_strengthen_btn",
                                       "jump_strengthen_label", "trainButtonBg",        "trainBtn",
                                       "train_label",           "trainsformButtonBg",   "transform_label"};

}  // namespace

void CardInfoLayer::bind(Bindings& file) {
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
    m_waysToGrow.resize(std::size(kWaysToGrow));
    for (std::size_t i = 0; i < std::size(kWaysToGrow); ++i)
        file.member(kWaysToGrow[i], m_waysToGrow[i]);
    file.member("transformBtn", m_transformBtn);
    m_wayBack.resize(2);
    file.member("return_btn", m_wayBack[0]);
    file.member("return_text", m_wayBack[1]);
    file.button("returnCallback", [this] { goBack(); });
    file.button("jump_strengthen_btn_click", [this] { strengthen(); });
    file.button("jump_decompose_btn_click", [this] { decompose(); });
    file.button("trainCallback", [this] { trainCard(m_card.id); });
    file.button("transformcallback", [this] { transform(); });
    bindCompose(file);
}

bool CardInfoLayer::init() {
    m_config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(m_state.configId));
    if (!m_config) {  // a link from a stranger, or a table older than the server
        logWarning("there is no card %d", m_state.configId);
        if (m_panel == Panel::none)
            ShowLightweightNotification(LocalizedText("card_unknown"));
        return m_panel != Panel::none;  // the player stays where he is; a panel is empty
    }
    if (m_panel == Panel::none)
        addBackground(*this);
    loadDesignerFile(*this, "details_of_the_card_ccbi");
    chooseCard();
    if (m_panel != Panel::none || m_state.enterMode == ENTER_MODE_FRIEND_CARD ||
        m_state.enterMode == ENTER_MODE_CHAT)
        hideWaysToGrow();
    for (const auto& part : m_wayBack)
        if (part)
            part->setVisible(m_panel == Panel::none);
    if (m_transformBtn)
        m_transformBtn->setEnabled(static_cast<int>(m_card.quality) >= kTransformQuality &&
                                   CardConfig::GetInstance()->isCardAbleToTransform(m_config->m_id));
    showAttributes();
    showPicture();
    showSkillIcons(m_skills.pictures(), m_card, kSkillScale);
    m_skills.show(m_card.skills, static_cast<int>(m_card.star), 1);  // what each does at its first level
    updateComposeState();
    hearReplies(*this);
    m_config = nullptr;
    return true;
}

const CardData* CardInfoLayer::findCard() const {
    if (m_panel != Panel::none)
        return nullptr;
    if (m_state.enterMode == ENTER_MODE_FRIEND_CARD) {
        const auto& friends = helperState().m_friendList;
        const auto leader = std::ranges::find(
            friends, m_state.configId, [](const FriendDetail& one) { return one.leaderCard.configId; });
        return leader == friends.end() ? nullptr : &leader->leaderCard;
    }
    const CardData* chosen = my_card_data_manager.GetByID(m_state.cardId);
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

void CardInfoLayer::hideWaysToGrow() {
    for (const auto& part : m_waysToGrow)
        if (part)
            part->setVisible(false);
    for (const auto& button : {m_exchange_btn, m_transformBtn})
        if (button)
            button->setVisible(false);
}

// --- ways to other screens

void CardInfoLayer::goBack() {
    playClick();
    if (m_state.enterMode != ENTER_MODE_CHAT)
        return JumpScene(m_state.returnScene);
    JumpScene(m_state.originalScene);
    socialHooks().reopenChat(std::nullopt);
}

void CardInfoLayer::strengthen() {
    strengthenState() = {.selectCardId = m_card.id};
    JumpScene(SCENE_STRENGTHEN);
}

void CardInfoLayer::decompose() {
    playSound(kWorkshopSound);
    decomposeState() = {.returnHandler = wayBackHere(decomposeState())};
    JumpScene(SCENE_DECOMPOSE);
}

void CardInfoLayer::transform() {
    playSound(kWorkshopSound);
    transformState() = {.hero1Id = m_card.id, .returnHandler = wayBackHere(transformState())};
    JumpScene(SCENE_TRANSFORM);
}

// Those screens open details of their own, so that this one may itself lie over the screen that it leads to:
// that one comes back as it was, or its way back would go round in a circle.
template <class State>
std::function<void()> CardInfoLayer::wayBackHere(State& next) const {
    return [&next, before = next, here = m_state] {
        next = before;
        cardDetailState() = here;
        JumpScene(SCENE_CARD_INFO);
    };
}
