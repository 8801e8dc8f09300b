// The texts of letters, and how they are sent and deleted.
#include "localserver/Mailbox.h"

#include <algorithm>

#include "localserver/WorldClock.h"
#include "share/include/GlobalConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/TableLoader.h"

namespace {

// The client replaces a letter's title and sender; for `fromFriend` only the title, for `asWritten` neither.
enum MailKind : std::uint32_t {
    fromLantern = 0,
    fromFriend = 1,
    forReferral = 3,
    forHonor = 6,
    asWritten = 7
};

// A letter in a veteran's mailbox.
struct Letter {
    MailKind kind = asWritten;
    // Counted back from the moment `oldLetters` runs, so the mailbox looks equally old whenever it
    // is made.
    int daysAgo = 0;
    const char *sender = "", *title = "", *content = "";
    std::vector<MailAccessoryCell> annex = {};
    // Also decides whether the gift counts as taken: `oldLetters` copies it into `annexTaken`, so
    // the 30 gems of the referral letter are not an untaken gift.
    bool isRead = false;
};

// Lists the letters newest first, from 0 to 29 days ago. `oldLetters` copies them in this order
// without sorting, so a new entry has to go where its age belongs.
std::vector<Letter> letters() {
    constexpr std::uint32_t kPieces = S_ItemConfig::kAnyPiece;
    return {
        {asWritten,
         0,
         "The postmaster",
         "A parcel from the road",
         "Found these on the way. They suit you better than me.",
         {{.kind = giftGold, .count = 2000}, {.kind = giftCards, .configId = 121014, .count = 1}}},
        {asWritten, 0, "The market", "Market day", "The honour store has new goods every six hours."},
        {fromLantern,
         0,
         "",
         "",
         "Dear wanderer,\n\nThe gate of Emberhold has been painted, oiled and sworn at, and now it closes. "
         "Thank "
         "you for your patience during the works. These small things are for you.\n\nKeep the fire burning!",
         {{.kind = giftGems, .count = 50},
          {.kind = giftItems, .configId = kPieces, .count = 12},
          {.kind = giftGold, .count = 5000}}},
        {fromFriend,
         1,
         "Windrunner",
         "",
         "You said you were looking for one of these.",
         {{.kind = giftItems, .configId = 131031, .count = 1}}},
        {forHonor,
         2,
         "",
         "",
         "Your place in the arena deserves a reward.",
         {{.kind = giftHonor, .count = 120}}},
        {asWritten,
         3,
         "The smith",
         "Old swords",
         "They are blunt, but good steel. Feed them to something sharper.",
         {{.kind = giftEquips, .configId = 12, .count = 2},
          {.kind = giftItems, .configId = 161, .count = 4}}},
        {asWritten,
         5,
         "The cartographer",
         "Half a map",
         "The other half is yours to draw. I have marked where the wolves are, where the wolves were, and "
         "where "
         "I would put wolves if I were a wolf.\n\nThe road north of the mill is open again. Take the left "
         "bridge; "
         "the right one is a painting. Past the second lantern there is a door without a house. Knock twice "
         "and "
         "be polite.\n\nIf you meet a man who sells the same half of this map, he is my brother. Buy "
         "nothing, but "
         "ask how he is.\n\nThe towers have changed again. They do that when nobody looks. Count the floors "
         "before you go in, and once more when you come out.\n\nGood luck out there!",
         {{.kind = giftItems, .configId = 11, .count = 3},
          {.kind = giftItems, .configId = 21, .count = 3},
          {.kind = giftItems, .configId = 141, .count = 2},
          {.kind = giftCards, .configId = 213104, .count = 1},
          {.kind = giftGold, .count = 800}}},
        {forReferral,
         8,
         "",
         "",
         "Your friend has arrived. Thank you for the invitation.",
         {{.kind = giftGems, .count = 30}},
         true},
        {asWritten, 11, "The cook", "Soup", "There was soup. You were not here. It was good soup.", {}, true},
        {fromLantern, 14, "", "", "The wells were closed for an hour. They are open again.", {}, true},
        {asWritten, 19, "Oren of the gate", "Lost and found", "One glove, left. Is it yours?", {}, true},
        {asWritten,
         26,
         "The choir",
         "Practice",
         "Every evening at the lower fire. Bring your own bell.",
         {},
         true},
        {asWritten,
         29,
         "The postmaster",
         "Welcome",
         "This is your mailbox. Letters stay for thirty days; a gift waits until you take it.",
         {},
         true},
    };
}

// The day tells whether the names are out of date: they are not cleared when the day ends, but at
// the next call of `sentToday`. As one of the player's own states, the record is saved with him.
struct SentToday {
    std::set<std::string> names;
    int day = 0;
    static constexpr const char* kName = "sent today";
    static bool fields(auto& io, auto& record) { return io(record.names, record.day); }
};

}  // namespace

// Adds up equal gifts, so that the letter has one cell for each kind and id: rewards of 100 and 50
// gold become one cell of 150. The names are noted before the gifts are looked at, so a reward
// without things counts as sent as well.
void sendUntaken(World& world, Player& player, std::string title, const std::vector<Untaken>& rewards) {
    std::vector<MailAccessoryCell> all;
    for (const auto& [name, things] : rewards) {
        sentToday(player).insert(name);
        for (const MailAccessoryCell& thing : things) {
            const auto same = std::ranges::find_if(all, [&thing](const MailAccessoryCell& one) {
                return one.kind == thing.kind && one.configId == thing.configId;
            });
            // A count of 0 makes no cell, so if there is nothing to give, `all` stays empty and no
            // letter goes out.
            if (same != all.end())
                same->count += thing.count;
            else if (thing.count > 0)
                all.push_back(thing);
        }
    }
    if (!all.empty())
        world.sendMail(player, std::move(title), "You had earned this and not taken it, so here it is.",
                       std::move(all));
}

std::set<std::string>& sentToday(Player& player) {
    SentToday& sent = player.own.of<SentToday>();
    // Only a later day empties the set. If the clock is set back from day 101 to day 100, the
    // names stay until day 102 begins.
    if (sent.day < today())
        sent = {.day = today()};
    return sent.names;
}

// Like `addMail`, but tells the client too. The reference points into `player.mails`, so adding or
// deleting a letter may make it invalid.
MailStruct& World::sendMail(Player& player, std::string title, std::string content,
                            std::vector<MailAccessoryCell> annex) {
    sendTo(idOf(player), message(e_command::newMail));
    return addMail(player, std::move(title), std::move(content), std::move(annex));
}

// Puts the letter at index 0, since mailboxes are kept newest first, and sends the client nothing:
// the letters of `sendParcels` arrive without a notice.
MailStruct& World::addMail(Player& player, std::string title, std::string content,
                           std::vector<MailAccessoryCell> annex) {
    player.mails.insert(player.mails.begin(), {.mailId = std::to_string(newId()),
                                               .type = asWritten,
                                               .date = static_cast<std::uint32_t>(worldSeconds()),
                                               .sender = "The postmaster",
                                               .title = std::move(title),
                                               .content = std::move(content),
                                               .annex = {.cells = std::move(annex)}});
    // Has to follow the insertion, so that the new letter counts towards the limit on their
    // number. That limit spares index 0, which is returned below.
    clearOut(player);
    return player.mails.front();
}

// Sends a new player what he needs to try the workshops.
void World::sendParcels(Player& player) {
    // Each row becomes a letter of its own, put in front of the one before, so the last row of the
    // table ends up on top.
    loadRows(config + "parcels.xml", [this, &player](const XmlRow& parcel) {
        std::vector<MailAccessoryCell> things;
        parcel.children([&things](const XmlRow& thing) {
            const auto number = [&thing](const char* name) {
                // Without the lower limit a negative number would wrap around: -1 would become
                // 4,294,967,295.
                return static_cast<std::uint32_t>(std::max(0, thing.integer(name)));
            };
            things.push_back({.kind = number("kind"), .configId = number("id"), .count = number("count")});
        });
        addMail(player, parcel.text("title"), parcel.text("text"), std::move(things));
    });
}

// Deletes by age first and by number second, so the second step only has to deal with what the
// first left over. Letters with untaken gifts survive both, and a mailbox full of them may stay
// above the limit.
void clearOut(Player& player) {
    constexpr std::int64_t kDay = 86400;
    const GlobalConfig& rules = *GlobalConfig::GetInstance();
    const std::int64_t oldest = worldSeconds() - rules.FindByKeyAsInt("max_mail_days") * kDay;
    std::vector<MailStruct>& mails = player.mails;
    std::erase_if(mails, [oldest](const MailStruct& mail) { return mail.date < oldest && !holdsGift(mail); });
    // At least 1, because the newest letter stays in any case, and a negative limit would become a
    // huge number as `size_t`.
    const auto most = static_cast<std::size_t>(std::max(1, rules.FindByKeyAsInt("max_mail_counts")));
    // Goes from the oldest letter towards the newest; erasing one moves only those already
    // visited. With 5 letters, a limit of 3 and a gift at index 4, it passes 4 and erases 3 and 2.
    // The size is checked before `i` is lowered, so an empty list can't make it wrap around.
    for (std::size_t i = mails.size(); mails.size() > most && --i > 0;)  // never the newest (index 0)
        if (!holdsGift(mails[i]))
            mails.erase(mails.begin() + static_cast<std::ptrdiff_t>(i));
}

// The ids are old0, old1 and so on, by the number of letters already in the list; the prefix keeps
// them apart from the plain numbers that `addMail` gives. A letter of 5 days ago is dated 432,000
// seconds back.
std::vector<MailStruct> oldLetters() {
    constexpr std::int64_t kDay = 86400;
    std::vector<MailStruct> mails;
    for (const Letter& letter : letters())
        mails.push_back({.mailId = "old" + std::to_string(mails.size()),
                         .type = letter.kind,
                         .date = static_cast<std::uint32_t>(worldSeconds() - letter.daysAgo * kDay),
                         .sender = letter.sender,
                         .title = letter.title,
                         .content = letter.content,
                         .annex = {.cells = letter.annex},
                         .isRead = letter.isRead,
                         .annexTaken = letter.isRead});
    return mails;
}
