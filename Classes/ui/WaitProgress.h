// Covers a screen while an answer of the server is awaited, and takes every touch. Screens ask through
// `Request.h`; they use this class directly only to wait for something else.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/OpenQuestions.h"
#include "Classes/ui/BagRoom.h"
#include "engine/color_layer.h"

struct Gained;

// How to find out, and show, what an order has brought if its answer is lost.
struct Outcome {
    const char* words = nullptr;  // the key of the toast for success; null: the toast names what was gained
    // Whether the player's current data shows that the order was carried out. If empty, any change of what he
    // owns counts as proof.
    std::function<bool()> isThere = {};
    Question question = {};  // asks for data that `isThere` needs but a login doesn't fetch
    // Shows the success in place of the toast and of `refresh`.
    std::function<void(const Gained&)> show = {};
    Room room = {};  // free places needed in the bags; if they are lacking, a box offers to make room
    // Paid with real money outside the game: the order needn't wait for the new day's prices.
    bool isPaid = false;
};

class WaitProgress : public ColorLayer, public IEventObserver {
public:
    WaitProgress();

    // Cover the screen, send a request, and remove the cover when the answer arrives. See `Request.h`.
    static Ref<WaitProgress> ask(Node& screen, e_command command, std::string_view body);
    static Ref<WaitProgress> order(Node& screen, e_command command, std::string_view body, Outcome outcome,
                                   std::function<void()> refresh);

    // Covers the screen until `end`: for what the server sends without a request, such as a gift code's gift.
    static Ref<WaitProgress> news(Node& screen, Outcome outcome, std::function<void()> refresh = {});

    // Covers the screen until `end`. Calls `failed` every 20 seconds (a slow server gets more time), and in
    // each frame without a connection once the first tries to reconnect have failed.
    static Ref<WaitProgress> cover(Node& screen, std::function<void()> failed = {});
    void end();
    // For an order whose answer is lost: fetches the player's current data, then shows whether the order was
    // carried out.
    void showRealOutcome();
    void leave();  // when the player leaves the page because the server can't be reached
    // Asks the player whether to connect again. From the second failure on, and after a reconnect, he may
    // also leave the page, since the answer may never arrive.
    void askToConnectAgain();

    // --- While an answer is handled, `answered` is the cover that waited for this answer, or null.
    static const WaitProgress* answered();
    bool wasOrder() const { return m_order != nullptr; }
    Room neededRoom() const;
    // For a refused order: waits for the player's current data, draws the page from it, then calls `then`
    // with the page that the player sees.
    void refreshPage(std::function<void(Node& page)> then) const;

    void setDelayTime(float seconds);  // until the spinner shows and the screen darkens; 2 by default
    // Switches the time limit off: for the update of resources, which has a limit of its own.
    void setManuallyRemove(bool manually) { m_manuallyRemove = manually; }

    void update(float) override;
    bool isModal() const override { return true; }    // no box below the cover gets touches
    bool coversAll() const override { return true; }  // the frame's bars get no touches either
    bool touchBegan(Touch&) override;
    void beforeMessage(e_command message) override;
    void OnLoginCallBack(LoginResult& reply) override;

private:
    struct Order;
    void awaitPlayerState(const Order& order, std::function<void()> then);
    void awaitOutcome();
    void sendLate();
    static void showOutcome(const Order& order);
    bool isFirst() const;
    void Display();
    void TimeCallBack();
    void fail();

    static inline Weak<WaitProgress> s_answered;  // the last cover that was ended by its answer
    Weak<Node> m_page;
    std::function<void()> m_send;          // sends an order that was held back; else empty
    int m_ticket = 0;                      // id of the request; 0: none has been sent
    std::shared_ptr<const Order> m_order;  // null: waits for no order
    bool m_awaitsPlayerState = false;      // the player's current data is being fetched
    int m_extraTicket = 0;                 // id of the request for `Outcome::question`
    std::function<void()> m_whenUpdated;   // called when the player's current data has arrived
    std::function<void()> m_failed;
    bool m_isAnotherTry = false;  // the first try has failed, or the client has reconnected
    bool m_manuallyRemove = false;
    const double m_began;
    bool m_isDue = false;  // has waited long enough to be shown
    int m_tickCount = 0;
    Ref<Node> m_spinner;
};
