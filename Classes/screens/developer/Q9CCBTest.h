// Two developer tests on one layout: buttons found by name, and a request with a reply handler of its own.
#pragma once

#include "Classes/ui/Q9CCB.h"

class Q9CCBTest : public Layer {
public:
    bool init() override;

protected:
    virtual const char* purpose() const {
        return "The first button changes the text, the second one leads home.";
    }
    virtual void event_handler();  // called by the second button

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
