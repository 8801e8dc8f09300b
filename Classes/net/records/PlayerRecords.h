// Login, account, player profile, settings kept on the server, renaming.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"

// Carries a player from login or registration to his settings and his name, as records whose only
// function is `fields`. The requests come first, and the answers follow from `LoginResult` on.
// `LoginResult::noPlayer` leads to `Register`, and `useDeviceAccount` to another login. Most
// verdicts are kept as integers next to an enum nested in the same record, and the numbering
// differs from record to record, so a result must be compared with the names of its own type.
struct Login : Record<Login> {
    std::string account;
    std::string serverId;  // the id as decimal text
    static bool fields(auto& io, auto& record) { return io(record.account, record.serverId); }
};

struct Register : Record<Register> {
    std::string account;
    std::string name;
    std::uint32_t heroChoice = 0;  // config id of the player's first hero in white, the lowest quality
    std::string serverId;
    static bool fields(auto& io, auto& record) {
        return io(record.account, record.name, record.heroChoice, record.serverId);
    }
};

struct GetMyPlayerInfo : Record<GetMyPlayerInfo> {
    // There is nothing to pass, so the record parameter stays unnamed and `io` is called without
    // arguments; an `io` used with this record has to accept that.
    static bool fields(auto& io, auto&) { return io(); }
};

struct AccountBinding : Record<AccountBinding> {
    std::string account;
    std::string platformUserId;
    std::string serverId;
    static bool fields(auto& io, auto& record) {
        // All three are strings, so the compiler won't notice if two of them change places.
        return io(record.account, record.platformUserId, record.serverId);
    }
};

struct LoginWithBindingAccount : Record<LoginWithBindingAccount> {
    // Takes the place that `account` has in `AccountBinding`; the two records have the same shape
    // but are distinct types.
    std::string boundAccount;
    std::string platformUserId;
    std::string serverId;
    static bool fields(auto& io, auto& record) {
        return io(record.boundAccount, record.platformUserId, record.serverId);
    }
};

struct CheckVersion : Record<CheckVersion> {
    std::string version;
    std::string platformUserId;
    std::uint32_t platformId = 0;
    std::uint32_t storeId = 0;
    std::string deviceAddress;
    static bool fields(auto& io, auto& record) {
        return io(record.version, record.platformUserId, record.platformId, record.storeId,
                  record.deviceAddress);
    }
};

struct RequestThirdPartyUserInfo : Record<RequestThirdPartyUserInfo> {
    std::string userText;
    std::string platformText;
    static bool fields(auto& io, auto& record) { return io(record.userText, record.platformText); }
};

// One setting of the player that the server keeps.
struct UserDefine : Record<UserDefine> {
    std::string key;
    std::string value;
    static bool fields(auto& io, auto& record) { return io(record.key, record.value); }
};

struct RequestRename : Record<RequestRename> {
    std::string newName;
    static bool fields(auto& io, auto& record) { return io(record.newName); }
};

// A new name paid with gems.
struct RenameByToken : Record<RenameByToken> {
    std::string newName;
    static bool fields(auto& io, auto& record) { return io(record.newName); }
};

struct LoginResult : Record<LoginResult> {
    // 3 has no name, which is why the values are written out. Code that switches on `result` needs
    // a branch for numbers outside this list.
    enum Verdict : std::int32_t {
        loggedIn = 0,
        noPlayer = 1,          // not registered yet
        useDeviceAccount = 2,  // log in again, with the device's id
        addressRefused = 4,
        serverIsFull = 5,
        onAnotherDevice = 6  // sent unasked: the player has just logged in on another device
    };
    std::int32_t result = loggedIn;
    std::int32_t value2 = 0;
    std::string text3;
    std::uint32_t canRename = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.value2, record.text3, record.canRename);
    }
};

struct RegisterResult : Record<RegisterResult> {
    // Counts from 0: `registered` 0, `nameTaken` 1, `hasPlayer` 2, `nameBanned` 3.
    enum Verdict : std::int32_t { registered, nameTaken, hasPlayer, nameBanned };
    std::int32_t result = registered;
    std::int32_t value2 = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.value2); }
};

struct ErrorNo : Record<ErrorNo> {
    // The meaning of a code depends on the refused request.
    enum Code : std::uint32_t {
        refused = 1,  // unlisted numbers mean `refused`, too
        tooFewGems = 2,
        leadershipExceeded = 5,
        powerPurchasesUsedUp = 6,
        bagIsFull = 8,
        // Shares the number 8 with `bagIsFull`. Only the refused request tells the two apart, and
        // they can't both be case labels in one switch.
        bagPurchasesUsedUp = 8,
        friendRequestSent = 9,
        noSuchPlayer = 10,
        theirFriendsAreFull = 11,
        ownFriendsAreFull = 12,
        notOneself = 13,
        friendRequestAlreadySent = 14,
        friendFailed = 15,
        freeDrawFailed = 16,
        freeDrawNotYet = 17
    };
    // 0 is not listed in `Code`, and neither are 3, 4 and 7; such numbers count as `refused`.
    std::uint32_t code = 0;
    std::int32_t value2 = 0;
    static bool fields(auto& io, auto& record) { return io(record.code, record.value2); }
};

struct AccountBindingResult : Record<AccountBindingResult> {
    std::uint32_t result = 0;
    static bool fields(auto& io, auto& record) { return io(record.result); }
};

struct ResultCheckVersion : Record<ResultCheckVersion> {
    // Starts as false, so a record that was never filled doesn't pass for a successful check.
    bool ok = false;
    std::string text;
    static bool fields(auto& io, auto& record) { return io(record.ok, record.text); }
};

struct ThirdPartyUserInfo : Record<ThirdPartyUserInfo> {
    std::string userId;
    std::string userName;
    std::string text3;
    static bool fields(auto& io, auto& record) { return io(record.userId, record.userName, record.text3); }
};

struct RequestThirdPartyUserInfoResult : Record<RequestThirdPartyUserInfoResult> {
    // The request comes back inside the answer, so the receiver can tell which question is being
    // answered.
    RequestThirdPartyUserInfo request;
    ThirdPartyUserInfo userInfo;
    std::string error;
    std::string accessToken;
    static bool fields(auto& io, auto& record) {
        return io(record.request, record.userInfo, record.error, record.accessToken);
    }
};

struct UserDefineSets : Record<UserDefineSets> {
    std::vector<UserDefine> settings;
    static bool fields(auto& io, auto& record) { return io(record.settings); }
};

struct ResponseRename : Record<ResponseRename> {
    // The first four numbers match `RegisterResult::Verdict`; 4 is added for a rename that is no
    // longer free.
    enum Verdict : std::uint32_t { renamed, nameTaken, hasPlayer, nameBanned, notFreeAnyMore };
    std::uint32_t result = renamed;
    std::string newName;
    static bool fields(auto& io, auto& record) { return io(record.result, record.newName); }
};

struct RenameByTokenResult : Record<RenameByTokenResult> {
    // Numbered differently from `ResponseRename`: `nameTaken` is 2 here and 1 there, although
    // `nameBanned` is 3 in both. Don't share a switch between the two.
    enum Verdict : std::int32_t { renamed, tooFewGems, nameTaken, nameBanned, sameName };
    std::int32_t result = renamed;
    std::uint32_t gems = 0;
    std::string newName;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gems, record.newName); }
};
