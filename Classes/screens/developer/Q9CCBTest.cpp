// Two developer tests on one layout.
#include "Classes/screens/developer/Q9CCBTest.h"

#include "Classes/net/Send.h"
#include "Classes/ui/Screen.h"

namespace {

// Builds one layout for two tests that differ in the text of `purpose` and in the virtual
// `event_handler` behind the second button: one leads home, the other sends a request. The socket
// test keeps its reply handler registered only between `onEnter` and `onExit`.
constexpr const char* kName = "hehenimei";

}  // namespace

bool Q9CCBTest::init() {
    m_ccb = create<Q9CCB>(designerFileOf("ccb_test_ccbi"));
    m_ccb->setLabelString("purpose", purpose());
    m_ccb->setLabelString("label", kName);
    m_ccb->setSelector("button1", [this] { m_ccb->setLabelString("label", "button1 clicked"); });
    // The call goes through the virtual method, so a derived test changes the button without
    // binding it again.
    m_ccb->selector_of("button2") = [this](ControlButton&, int) { event_handler(); };
    addChild(m_ccb);
    return true;
}

void Q9CCBTest::event_handler() {
    JumpScene(SCENE_HOME);
}

void Q9SocketClientTest::onEnter() {
    Q9CCBTest::onEnter();
    SocketClient::GetInstance()->add_reply_handler(this, e_command::developerPlayerInfo,
                                                   [](e_command, ReadStream body) {
                                                       MyPlayerInfo reply;
                                                       reply.Restore(body);
                                                   });
}

void Q9SocketClientTest::onExit() {
    // The handler was added under `this`, and the same key takes it away before the screen is
    // gone.
    SocketClient::GetInstance()->remove_reply_handler(this);
    Q9CCBTest::onExit();
}

void Q9SocketClientTest::event_handler() {
    send(e_command::developerPlayerInfo, MyPlayerInfo{.name = kName});
}
