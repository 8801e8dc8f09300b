// Two tests on one designer file: buttons found by their names, and a request with a reply handler of its
// own.
#pragma once

#include "Classes/ui/Q9CCB.h"

class Q9CCBTest : public Layer {
public:
    bool init() override;

protected:
    virtual void event_handler();  // the second button's

private:
    Ref<Q9CCB> m_ccb;
};

class Q9SocketClientTest : public Q9CCBTest {
public:
    void onEnter() override;
    void onExit() override;

private:
    void event_handler() override;
};
