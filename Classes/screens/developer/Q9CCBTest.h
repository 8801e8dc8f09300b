// Two tests on one designer file: buttons found by their names, and a request with a reply handler of its
// own.
#pragma once

#include "Classes/ui/Q9CCB.h"

class Q9CCBTest : public Layer {
public:
    bool init() override;

protected:
    virtual const char* purpose() const {
        return "The first button changes the text, the second one leads home.";
    }
    virtual void event_handler();  // the second button's

private:
    Ref<Q9CCB> m_ccb;
};

class Q9SocketClientTest : public Q9CCBTest {
public:
    void onEnter() override;
    void onExit() override;

private:
    const char* purpose() const override {
        return "The first button changes the text, the second one sends a request.";
    }
    void event_handler() override;
};
