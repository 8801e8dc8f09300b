// Lies over a screen while an answer of the server is awaited, and takes every touch. Screens ask through
// `Request.h`; only who waits for something else covers a screen himself.
#pragma once

#include <functional>
#include <string_view>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/color_layer.h"

class WaitProgress : public ColorLayer, public IEventObserver {
public:
    WaitProgress();

    // Covers the screen, asks, and ends with the answer. See `Request.h`.
    static Ref<WaitProgress> ask(Node& screen, e_command command, std::string_view body);
    static Ref<WaitProgress> order(Node& screen, e_command command, std::string_view body,
                                   std::function<void()> refresh);

    // Covers the screen until `end`. `failed` is called, until then, whenever the connection has gone and can't
    // be taken up, or nothing has come for 20 seconds.
    static Ref<WaitProgress> cover(Node& screen, std::function<void()> failed = {});
    void end();
    // What `failed` does for whoever waits for the server. When another try was in vain too, the answer may
    // never come: then the player may also leave the page.
    void askToConnectAgain();

    void setDelayTime(float seconds);  // until it darkens the screen; 2 if nobody says anything else
    // Without the limit of 20 seconds: somebody else's window is open, such as a payment's.
    void setManuallyRemove(bool manually) { m_manuallyRemove = manually; }

    void update(float) override;
    bool isModal() const override { return true; }    // not even a box's buttons are asked below it
    bool coversAll() const override { return true; }  // nor the bars, which are drawn over the page
    bool touchBegan(Touch&) override;
    void heard(e_command message) override;
    void OnLoginCallBack(LoginResult& reply) override;

private:
    void explainRefusal();
    bool isFirst() const;
    void Display();
    void TimeCallBack();
    void fail();

    int m_ticket = 0;  // of the question; 0: waits for something else
    bool m_isOrder = false;
    std::function<void()> m_refresh;  // shows the page as it is when an order's answer is lost
    bool m_awaitsTruth = false;       // what became of an order shows in what the player owns
    std::function<void()> m_failed;
    bool m_isAnotherTry = false;  // over a new connection, or the player was asked for one
    bool m_manuallyRemove = false;
    const double m_began;
    bool m_isDue = false;  // long enough to be seen
    int m_tickCount = 0;
    Ref<Node> m_spinner;
};

// Part of the fixed interface, though nothing here calls it: `setManuallyRemove`.
