// Lies over a screen while an answer of the server is awaited, and takes every touch. Screens ask through
// `Request.h`; only who waits for something else covers a screen himself.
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

// What an order is to bring, for the player whose answer is lost.
struct Outcome {
    const char* words = nullptr;  // with which the answer tells the success; none: what has come is named
    // Whether it shows in what is true now; none: whether what he owns has changed.
    std::function<bool()> isThere = {};
    Question question = {};  // the truth about it, where no login asks for that
    // What the answer would have shown, in place of the words and of the page drawn anew.
    std::function<void(const Gained&)> show = {};
    Room room = {};  // that it takes in his bags, for who is refused since they are full
};

class WaitProgress : public ColorLayer, public IEventObserver {
public:
    WaitProgress();

    // Covers the screen, asks, and ends with the answer. See `Request.h`.
    static Ref<WaitProgress> ask(Node& screen, e_command command, std::string_view body);
    static Ref<WaitProgress> order(Node& screen, e_command command, std::string_view body, Outcome outcome,
                                   std::function<void()> refresh);

    // The same, until `end`, for what the server brings of itself, such as a gift code's gift.
    static Ref<WaitProgress> news(Node& screen, Outcome outcome, std::function<void()> refresh = {});

    // Covers the screen until `end`. `failed` is called, until then, whenever the connection has gone and
    // can't be taken up, or nothing has come for 20 seconds.
    static Ref<WaitProgress> cover(Node& screen, std::function<void()> failed = {});
    void end();
    // Nobody knows whether the order was carried out: what is true is asked for, and the player hears it.
    void tellFromTruth();
    void leave();  // with its page, before the server could be reached
    // What `failed` does for whoever waits for the server. When another try was in vain too, the answer may
    // never come: then the player may also leave the page.
    void askToConnectAgain();

    // --- while an answer is told that refuses something: who has waited for it; null when nobody has
    static const WaitProgress* answered();
    bool wasOrder() const { return m_order != nullptr; }
    Room neededRoom() const;
    // What is true is on its way: then the refused order's page is drawn from it, and `then` hears which page
    // the player sees.
    void drawFromTruth(std::function<void(Node& page)> then) const;

    void setDelayTime(float seconds);  // until it darkens the screen; 2 if nobody says anything else
    // Without the limit of 20 seconds: somebody else's window is open, such as a payment's.
    void setManuallyRemove(bool manually) { m_manuallyRemove = manually; }

    void update(float) override;
    bool isModal() const override { return true; }    // not even a box's buttons are asked below it
    bool coversAll() const override { return true; }  // nor the bars, which are drawn over the page
    bool touchBegan(Touch&) override;
    void beforeMessage(e_command message) override;
    void OnLoginCallBack(LoginResult& reply) override;

private:
    struct Order;
    void awaitTruth(const Order& order, std::function<void()> then);
    void awaitOutcome();
    static void tellOutcome(const Order& order);
    bool isFirst() const;
    void Display();
    void TimeCallBack();
    void fail();

    static inline Weak<WaitProgress> s_answered;  // which has ended, and lives until the end of the frame
    Weak<Node> m_page;
    int m_ticket = 0;                      // of the question; 0: waits for something else
    std::shared_ptr<const Order> m_order;  // null: a question
    bool m_awaitsTruth = false;            // what the player owns is fetched anew
    int m_truthTicket = 0;                 // of what is asked besides
    std::function<void()> m_whenTrue;      // and then?
    std::function<void()> m_failed;
    bool m_isAnotherTry = false;  // over a new connection, or the player was asked for one
    bool m_manuallyRemove = false;
    const double m_began;
    bool m_isDue = false;  // long enough to be seen
    int m_tickCount = 0;
    Ref<Node> m_spinner;
};
