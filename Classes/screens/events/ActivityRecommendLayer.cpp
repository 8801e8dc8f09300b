// The event page where the player names the friend who invited him.
#include "Classes/screens/events/ActivityRecommendLayer.h"

#include "Classes/net/records/SocialRecords.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/Screen.h"
#include "share/include/client_res_config.h"

namespace {

// Lets the player enter the id of the friend who invited him, and shows that friend once he is
// known. Entering the page asks for the friend, and `hasGetHam` switches between the input and the
// friend according to the result. A confirmed id goes out through `sendReferrer`, and its reply
// passes through the same `showReferrer`. The gifts are drawn from the reply to the first
// question, whether or not a friend is known.
constexpr Size kField{243, 54};
constexpr Point kFieldShift{7, -15};
constexpr float kGiftScale = 0.8f;

// A kind that `thingOfGift` doesn't know gives a default `Reward` instead of a wrong picture.
Reward rewardOf(const MailAccessoryCell& gift) {
    const std::optional<Thing> kind = thingOfGift(gift.kind);
    return kind ? Reward{*kind, static_cast<int>(gift.configId), static_cast<int>(gift.count)} : Reward();
}

bool isCurrency(Thing kind) {
    return kind == Thing::gems || kind == Thing::gold || kind == Thing::honor;
}

}  // namespace

void ActivityRecommendLayer::bind(Bindings& file) {
    file.member("btnham", m_btnham);
    file.member("spthead", m_spthead);
    file.member("name", m_name);
    file.member("id1", m_id1);
    file.member("id", m_id);
    file.member("sptstamp", m_sptstamp);
    file.member("title", m_title);
    file.member("sptinput", m_sptinput);
    // Places count from 0 here and from 1 in the layout: `m_presents[0]` is "sptpresent1".
    for (std::size_t place = 0; place < std::size(m_presents); ++place) {
        file.member("sptpresent" + std::to_string(place + 1), m_presents[place]);
        file.member("ttfpresent" + std::to_string(place + 1), m_presentTexts[place]);
    }
    file.button("hamcallback", [this] { hamCallback(); });
}

bool ActivityRecommendLayer::init() {
    loadDesignerFile(*this, "act_recommend_ccbi");
    m_field = SCTextField::textFieldWithPlaceHolder(LocalizedText("inputFriendID"), "Thonburi", 20);
    if (const auto frame =
            NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("user_name_box_png"))) {
        frame->setPreferredSize(kField);
        m_field->setBgImg(frame);
    }
    m_field->setTextCompose(2);
    m_field->setPosition(m_sptinput->position() + kFieldShift);
    addChild(m_field, 100);
    // Shows the input until the reply says otherwise. The field must exist by now, as its
    // visibility is set too.
    hasGetHam(false);
    hearReplies(*this);
    return true;
}

void ActivityRecommendLayer::onEnter() {
    Layer::onEnter();
    request(hubOf(*this), e_command::getReferrer);
}

// `m_isKnown` is also what `sendReferrer` checks for success, so it must change together with the
// visible nodes.
void ActivityRecommendLayer::hasGetHam(bool got) {
    m_isKnown = got;
    for (Node* const node : std::initializer_list<Node*>{m_spthead, m_name, m_id, m_id1, m_sptstamp})
        node->setVisible(got);
    for (Node* const node : std::initializer_list<Node*>{m_title, m_sptinput, m_btnham, m_field})
        node->setVisible(!got);
}

// A template because the two replies are different types with the same members. The friend's
// details are read only if the result is 0.
template <class R>
void ActivityRecommendLayer::showReferrer(const R& reply) {
    hasGetHam(reply.result == 0);
    if (reply.result != 0)
        return;
    m_head.show(*this, m_spthead, reply.headConfigId, reply.headGrade);
    write(m_name, reply.name);
    write(m_id, formatText("%d", reply.playerId()));
}

void ActivityRecommendLayer::OnGetHamInfoCallback(AckReferrerInfo& reply) {
    showReferrer(reply);
    // Gifts beyond the last place are left out, and places without a gift keep their content.
    for (std::size_t place = 0; place < std::min(std::size(m_presents), reply.rewards.size()); ++place)
        showGift(place, reply.rewards[place]);
}

void ActivityRecommendLayer::showGift(std::size_t place, const MailAccessoryCell& gift) {
    // The question is asked on each entry, so without this the pictures would pile up.
    if (m_gifts[place])
        m_gifts[place]->removeFromParent();
    const Reward reward = rewardOf(gift);
    m_gifts[place] = reward.count > 0 ? pictureOf(reward.kind, reward.id) : nullptr;
    // 5000 gold shows just the amount, three pieces of gear use `textOf`, a single piece shows its
    // name, and a count of 0 clears the text.
    m_presentTexts[place]->setText(reward.count <= 0         ? ""
                                   : isCurrency(reward.kind) ? TransformNumberIntoDigit(reward.count)
                                   : reward.count > 1        ? textOf(reward)
                                                             : nameOf(reward.kind, reward.id));
    if (!m_gifts[place])
        return;
    m_gifts[place]->setScale(kGiftScale);
    m_gifts[place]->setPosition(m_presents[place]->position());
    addChild(m_gifts[place], 1);
}

// --- naming the friend

void ActivityRecommendLayer::hamCallback() {
    // An id of 0 counts as nothing typed. This and the player's own id are refused without a
    // request.
    const std::uint32_t id = m_field->typedId();
    if (id == 0)
        return ShowLightweightNotification(LocalizedText("empty_user_id"));
    if (id == static_cast<std::uint32_t>(g_my_player_info.playerId))
        return ShowLightweightNotification(LocalizedText("activity_recommend_tip2"));
    // The alert belongs to the hub and can outlast the page, hence the weak pointer. The id is
    // copied, so the one confirmed is the one shown in the question.
    ShowAlertView({.text = formatText(LocalizedText("activity_recommend_tip"), id),
                   .parent = &hubOf(*this),
                   .buttons = {{LocalizedText("alertview_confirm"),
                                [page = Weak<ActivityRecommendLayer>(this), id] {
                                    if (page)
                                        page->sendReferrer(id);
                                }},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

void ActivityRecommendLayer::sendReferrer(std::uint32_t id) {
    // `m_isKnown` is set by the reply to either command, so a recorded friend is recognised both
    // ways. If the page is gone, the check answers no.
    requestOnce(hubOf(*this), e_command::setReferrer,
                ReqAddReferrer{.referrerId = static_cast<std::int32_t>(id)},
                {.isThere = [page = Weak<ActivityRecommendLayer>(this)] { return page && page->m_isKnown; },
                 .question = {e_command::getReferrer},
                 .show = [id](const Gained&) { send(e_command::addFriend, AddFriend{.playerId = id}); }},
                {});
}

void ActivityRecommendLayer::OnGetAddHamInfoCallback(AckReferrer& reply) {
    showReferrer(reply);
    if (reply.result == 0)
        send(e_command::addFriend, AddFriend{.playerId = static_cast<std::uint32_t>(reply.playerId())});
}
