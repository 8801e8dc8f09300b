// The page of friend requests.
#include "Classes/screens/social/AddFriendMenu.h"

#include "Classes/core/Friends.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/social/PersonRow.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/client_res_config.h"

namespace {

// The result points into the shared list of requests, so it must not be kept: a change to that
// list can leave it dangling. Null means that no details are known for this player, though his id
// may still be among the requests.
const FriendDetail* findRequest(std::uint32_t playerId) {
    const std::vector<FriendDetail>& people = friendState().requests.friends;
    const auto one = std::ranges::find(people, playerId, &FriendDetail::playerId);
    return one == people.end() ? nullptr : &*one;
}

// A request can be known with details or by its id alone, so both lists must be searched.
bool hasAsked(std::uint32_t playerId) {
    const IdList& ids = friendState().requests.idList;
    return findRequest(playerId) || std::ranges::find(ids, playerId) != ids.end();
}

// Puts the ids with details first, in ascending order, then the bare ids in the order they came.
// Friends 7 and 3 with the ids 3 and 9 give 3, 7, 9. The sorting keeps the result equal when the
// same people arrive in another order, which showRequests relies on. The test for doubles looks in
// friendState().requests, so the argument must be that same list.
IdList idsOf(const FriendsList& requests) {
    IdList ids;
    for (const FriendDetail& one : requests.friends)
        ids.push_back(one.playerId);
    std::ranges::sort(ids);
    for (const std::uint32_t id : requests.idList)
        if (!findRequest(id))
            ids.push_back(id);
    return ids;
}

void openLeader(std::uint32_t playerId) {
    const FriendDetail* const one = findRequest(playerId);
    if (!one)
        return;
    openDetails(one->leaderCard, From::reward);
}

}  // namespace

void AddFriendMenu::bind(Bindings& file) {
    m_signs.bind(file, "pageLable");
    file.member("IdNum", m_idNum);
    file.member("percentLabel", m_percentLabel);
    file.member("textInput", m_textInput);
    file.button("returnCallback", leadBack(SCENE_FRIENDS));
    file.button("searchCallback", [this] { search(); });
}

bool AddFriendMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "myfriend_addfriend_ccbi");
    write(m_idNum, formatText("%d", g_my_player_info.playerId));
    addField();
    m_list = create<PagedList>(m_page, Point{30, 238}, Size{10, 0});
    m_list->setSigns(m_signs);
    // Success is judged by the state and not by a reply: isThere turns true when the id is in
    // neither list of requests.
    const auto refuse = [this](std::uint32_t playerId) {
        requestOnce(*this, e_command::refuseFriend, DenyAddFriend{.playerId = playerId},
                    {.isThere = [playerId] { return !hasAsked(playerId); }}, [this] { showRequests(); });
    };
    // Here isThere turns true when the player is among the friends, whatever the lists of requests
    // still hold.
    const auto agree = [this](std::uint32_t playerId) {
        requestOnce(*this, e_command::acceptFriend, AgreeAddFriend{.playerId = playerId},
                    {.words = "add_friend_success", .isThere = [playerId] { return isFriend(playerId); }},
                    [this] { showRequests(); });
    };
    m_list->rows<PersonRow>(
        [this](PersonRow& row, int index) {
            // The index counts in m_people, which also holds bare ids, so it doesn't fit the list
            // of details. The details may be null here.
            const FriendDetail* const one = findRequest(m_people[index]);
            row.show(m_people[index], one);
            // A row with details offers both answers. A row with only an id can be refused but not
            // accepted, and its refusal button has another name but the same action.
            for (const char* const answer : {"agreeBtn", "refuseBtn1"})
                row.setShown(answer, one);
            row.setShown("refuseBtn2", !one);
        },
        "myfriend_addfriend_iteam_ccbi",
        PersonRow::Buttons{{"headCallback", openLeader},
                           {"agreeCallback", agree},
                           {"refuseCallback1", refuse},
                           {"refuseCallback2", refuse}});
    addChild(m_list, -1);
    hearReplies(*this);
    showRequests();
    return true;
}

// init has already shown the requests known so far, and the replies to these questions bring the
// list up to date.
void AddFriendMenu::onEnter() {
    Layer::onEnter();
    askForRequests();
}

// The friends are needed as well as the requests, because search and the accept button both look
// players up with isFriend. Each reply leads to showRequests.
void AddFriendMenu::askForRequests() {
    ask(*this, e_command::getFriends, FriendsList{});
    ask(*this, e_command::getFriendRequests, FriendsList{});
}

void AddFriendMenu::showRequests() {
    write(m_percentLabel, friendCountText());
    IdList people = idsOf(friendState().requests);
    // With the same people the rows are only drawn anew, since their details may have changed. The
    // first call has no table yet and must go on to the full refresh, even if there are no
    // requests.
    if (m_list->table() && people == m_people)
        return m_list->refresh();
    // Must come before the refresh, because the rows look up their player in m_people by index.
    m_people = std::move(people);
    m_list->refresh(static_cast<int>(m_people.size()));
}

// --- sending a request

void AddFriendMenu::addField() {
    // The designer's label only marks the place: it is hidden, and the real field is put at its
    // position, shifted by 7 points each way.
    m_textInput->setVisible(false);
    m_field = SCTextField::textFieldWithPlaceHolder(LocalizedText("inputFriendID"), "Thonburi", 20);
    if (const auto frame =
            NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("user_name_box_png"))) {
        frame->setPreferredSize({243, 54});
        m_field->setBgImg(frame);
    }
    m_field->setTextCompose(2);
    m_field->setPosition(m_textInput->position() + Point{7, -7});
    addChild(m_field, 100);
}

// Sends a request only for an id that was typed and isn't a friend's yet. Both refusals are short
// notices that leave the page as it is.
void AddFriendMenu::search() {
    if (!m_field)
        return;
    m_field->closeIME();
    if (m_field->getString().empty())
        return ShowLightweightNotification(LocalizedText("empty_user_id"));
    const std::uint32_t id = m_field->typedId();
    if (isFriend(id))
        return ShowLightweightNotification(LocalizedText("already_friend_tip"));
    request(*this, e_command::addFriend, AddFriend{.playerId = id});
}

// --- replies

void AddFriendMenu::OnAgreeAddFriendCallback(AgreeAddFriendResult& reply) {
    // Any result other than `added` leaves the list as it is and shows nothing here.
    if (reply.result != reply.added)
        return;
    ShowLightweightNotification(LocalizedText("add_friend_success"));
    showRequests();
}
