// The HTTP services of the game.
#include "localserver/WebServices.h"

#include <httplib.h>
#include <zlib.h>

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "Classes/net/GiftCodeService.h"
#include "engine/base/text_format.h"
#include "localserver/LocalServer.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"

using nlohmann::json;

namespace {

// Most numbers are strings in the services' JSON.
std::string text(auto number) {
    return std::to_string(number);
}

const char* const kSwitches[] = {"equip",     "signCard",  "trainCard",     "activity",    "task",
                                 "fbFriend",  "gift",      "cardTransform", "pubActivity", "hotToday",
                                 "hotSpring", "Recommend", "exchange"};

// The id matters only for equipment, cards and items. Every kind without a case of its own is
// looked up among the items.
std::string nameOf(const MailAccessoryCell& gift) {
    const int id = static_cast<int>(gift.configId);
    switch (gift.kind) {
        case giftGems:
            return "gems";
        case giftGold:
            return "gold";
        case giftHonor:
            return "honour";
        case giftEquips:
            return EquipConfig::GetInstance()->GetName(id);
        case giftCards:
            return CardConfig::GetInstance()->GetName(id);
        default:
            return CItemConfig::GetInstance()->GetItemNameById(id);
    }
}

// Gift codes may be typed in small letters. The C library isn't used: in some languages "i" has another
// capital.
std::string inCapitals(std::string code) {
    // Only a to z change; digits and other bytes stay. The keys of `giftCodes` must therefore be
    // in capitals, or `redeem` can't find them.
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z')
            letter = static_cast<char>(letter - 'a' + 'A');
    return code;
}

std::string greetingFor(const std::vector<MailAccessoryCell>& gifts) {
    std::string list;
    // The list is still empty at the first gift, so that one gets no comma: "50 gems, 200 gold".
    for (const MailAccessoryCell& gift : gifts)
        list += engine::formatText("%s%d %s", list.empty() ? "" : ", ", gift.count, nameOf(gift));
    return "Yours now: " + list;
}

}  // namespace

// Sets up all routes, binds the port and only then starts the thread that serves requests. The
// handlers run on the web server's threads and keep `this`, so the object must outlive them; the
// destructor sees to that. They ask `m_server` for the world anew at each request.
WebServices::WebServices(LocalServer& server, unsigned port, const std::string& config)
    : m_server(server), m_web(std::make_unique<httplib::Server>()) {
    const auto giftCodes = loadGiftCodeService(config + "connection.xml");
    const std::string salt = giftCodes ? giftCodes->salt : "";
    m_web->set_keep_alive_max_count(1);  // no idle connections: they would delay the server's end
    m_web->set_keep_alive_timeout(1);    // seconds until a client that sends nothing is disconnected
    // Runs before the routes are tried, so a path in `webFailures` is answered here even if a
    // route exists for it. The status 200 stands for a special failure: the request seems to
    // succeed, but a login page comes instead of the data.
    m_web->set_pre_routing_handler([this](const httplib::Request& request, httplib::Response& response) {
        const auto world = m_server.world();
        const auto failure = world->webFailures.find(request.path);
        if (failure == world->webFailures.end())
            return httplib::Server::HandlerResponse::Unhandled;
        response.status = failure->second;
        if (response.status == 200)
            response.set_content("<html>Welcome! Please log in.</html>", "text/html");
        return httplib::Server::HandlerResponse::Handled;
    });

    // `answer` is copied into the handler, which is called long after this constructor has
    // returned. For the same reason the lambda for gift codes holds its own copy of `salt`. `type`
    // may stay a pointer, since it is given string literals.
    const auto get = [this](const char* path, const char* type, auto answer) {
        m_web->Get(path, [type, answer](const httplib::Request& request, httplib::Response& response) {
            response.set_content(answer(request), type);
        });
    };
    const char* const page = "text/html; charset=utf-8";
    const char* const data = "application/json";
    get("/servers", data, [this](const auto&) { return serverList(); });
    get("/switches", data, [](const auto&) {
        // Reports every name in `kSwitches` as "1".
        json switches;
        for (const char* name : kSwitches)
            switches[name] = "1";
        return switches.dump();
    });
    get("/version", data, [this](const auto& request) { return version(request.get_param_value("v")); });
    get("/exchange_coupon", data, [this, salt](const auto& request) { return redeem(request, salt); });
    // The platform reports a payment.
    get("/paid", data, [this](const auto& request) {
        // The product's name travels as the order id. The web answer is an empty object in any
        // case; the player learns of the payment through the notice.
        m_server.receiveNotice(request.get_param_value("account"),
                               message(e_command::orderPaySuccess,
                                       OrderPaySuccess{.orderId = request.get_param_value("product")}));
        return "{}";
    });
    get("/notice", page, [this](const auto&) { return m_server.world()->notice; });
    get("/activity", page, [this](const auto&) { return m_server.world()->activityNotice; });
    // Doesn't use `get`, which can only send a finished string: `sendPackage` also sets the status
    // and sends the data piece by piece. The name after "/packages/" isn't looked at; the current
    // package is sent for any.
    m_web->Get("/packages/.*",
               [this](const httplib::Request&, httplib::Response& response) { sendPackage(response); });

    // Port 0 lets the system choose a free one, and -1 stands for failure. Binding here and not in
    // the thread has two uses: the caller gets an exception if the port is taken, and `m_port` is
    // known before `version` puts it into an address.
    const int bound = port == 0 ? m_web->bind_to_any_port("127.0.0.1")
                      : m_web->bind_to_port("127.0.0.1", static_cast<int>(port)) ? static_cast<int>(port)
                                                                                 : -1;
    // Must be thrown before the thread starts: destroying a `std::thread` that is still joinable
    // ends the whole program.
    if (bound < 0)
        throw std::runtime_error("port " + text(port) + " is taken");
    m_port = static_cast<unsigned>(bound);
    m_thread = std::thread([this] { m_web->listen_after_bind(); });
    while (!m_web->is_running())  // `stop` has no effect before the server runs
        std::this_thread::yield();
}

WebServices::~WebServices() {
    // `stop` makes `listen_after_bind` return, so that `join` can finish. Only after that may the
    // members go, since running handlers use them.
    m_web->stop();
    m_thread.join();
}

std::string WebServices::serverList() const {
    const auto world = m_server.world();
    // Both get their type now, so that without servers the client receives {} and [] and not null.
    json list = json::object(), recommended = json::array();
    for (const GameServer& server : world->servers) {
        // The keys count from one: the size is read before the entry is added, so the first is
        // "server1". A server with port 0 is listed with the port of this game server.
        list["server" + text(list.size() + 1)] = {
            {"id", text(server.id)},
            {"name", server.name},
            {"ip", server.address},
            {"port", text(server.port != 0 ? server.port : m_server.port())},
            {"status", text(server.status)}};
        if (server.recommended)
            recommended.push_back(text(server.id));
    }
    return json{{"status", "200"},
                {"data", {{"count", text(list.size())}, {"list", list}}},
                {"recommend", recommended}}
        .dump();
}

// Without a package to offer, returns the installed version as the newest one.
std::string WebServices::version(const std::string& installed) const {
    const auto world = m_server.world();
    const Package& package = world->package;
    // `installed` comes straight from the request and may hold bytes that aren't valid UTF-8. By
    // default `dump` would throw on them; with `ignore` it leaves them out.
    if (package.version.empty())
        return json{{"ver", installed}, {"file", ""}, {"crc32", ""}, {"md5", ""}, {"size", "0"}}.dump(
            -1, ' ', false, json::error_handler_t::ignore);
    // The checksum also names the file, so a changed package gets another address. `%08x` keeps
    // leading zeros: 0x1a2b becomes 00001a2b.
    const auto crc =
        crc32(0, reinterpret_cast<const Bytef*>(package.zip.data()), static_cast<uInt>(package.zip.size()));
    return json{{"ver", package.version},
                {"file", engine::formatText("http://127.0.0.1:%d/packages/%08x.zip", m_port, crc)},
                {"crc32", engine::formatText("%08x", crc)},
                {"md5", md5Digits(package.zip)},
                {"size", text(package.zip.size())}}
        .dump();
}

// Sends the package, or a part of it: the client resumes a transfer that has broken off.
void WebServices::sendPackage(httplib::Response& response) const {
    const auto world = m_server.world();
    // A reference and not a copy, because `cutAfter` is reset in the world below.
    Package& package = world->package;
    if (package.version.empty()) {
        response.status = 404;
        return;
    }
    // Imitates a server that can't send parts. The status 200 tells a client that asked for the
    // rest that the whole file comes from its beginning. If a cut is still due, the other way is
    // taken first, and the next request comes here.
    if (package.cannotResume && package.cutAfter == 0) {
        response.status = 200;
        // The handler holds its own copy of the bytes, since it runs after this method has
        // returned and the package may have changed by then.
        response.set_chunked_content_provider("application/zip",
                                              [zip = package.zip](std::size_t, httplib::DataSink& sink) {
                                                  const bool isSent = sink.write(zip.data(), zip.size());
                                                  sink.done();
                                                  return isSent;
                                              });
        return;
    }
    // `std::exchange` sets the world's `cutAfter` to 0, so one transfer breaks off and the next
    // runs through.
    response.set_content_provider(package.zip.size(), "application/zip",
                                  [zip = package.zip, cutAfter = std::exchange(package.cutAfter, 0)](
                                      std::size_t offset, std::size_t length, httplib::DataSink& sink) {
                                      // With 1000 bytes and a `cutAfter` of 400, 400 are written
                                      // and false ends the transfer. The client then asks from
                                      // offset 400 and gets the other 600. If no more than
                                      // `cutAfter` bytes are wanted, nothing is cut.
                                      const bool cut = cutAfter > 0 && length > cutAfter;
                                      return sink.write(zip.data() + offset, cut ? cutAfter : length) && !cut;
                                  });
}

std::string WebServices::redeem(const httplib::Request& request, const std::string& salt) const {
    constexpr int kRefused = 0;
    const std::string code = request.get_param_value("coupon"), id = request.get_param_value("userid");
    // Signs the code as it was typed, because the client did the same. The change to capitals must
    // come later, for the lookup only.
    const std::string signature =
        GiftCodeService{.salt = salt}.sign(code, id, request.get_param_value("socketurlid"));
    const auto world = m_server.world();
    // A lambda, so that each check can return early with its verdict. All returns must have the
    // same type, hence `int{...}` around the enum's constants.
    const auto verdict = [&] {
        Player* player = world->find(static_cast<std::uint32_t>(std::strtoul(id.c_str(), nullptr, 10)));
        if (!player || signature != request.get_param_value("sin_key"))
            return kRefused;
        const auto gift = world->giftCodes.find(inCapitals(code));
        if (gift == world->giftCodes.end())
            return int{GiftCodeService::noCode};
        // Other verdicts are passed on before the code is marked as used, so such an attempt
        // doesn't use it up.
        if (gift->second.verdict != GiftCodeService::good)
            return gift->second.verdict;
        // Marks the code and checks it in one step: `insert` reports false if the player has used
        // it before. The stored spelling is kept, so "abc" and "ABC" count as one code.
        if (!player->own.of<UsedCodes>().codes.insert(gift->first).second)
            return int{GiftCodeService::usedUp};
        // The goods are described in a message on the game's connection; the web answer carries
        // only the verdict. `give` must run before the message is sent, as `fillIn` needs its
        // gains.
        CouponResult reward{.message = greetingFor(gift->second.reward)};
        fillIn(reward, *player, world->give(*player, gift->second.reward));
        world->sendTo(idOf(*player), message(e_command::couponResult, reward));
        return int{GiftCodeService::good};
    };
    return json{{"ret", verdict()}}.dump();
}
