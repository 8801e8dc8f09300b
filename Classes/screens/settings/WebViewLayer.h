// The notice board over the title, and the board of activities over the home page. Each shows a web page in
// the device's web view, with a frame drawn by the game.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class WebViewLayer : public ModalLayer, public DesignerOwner, public IEventObserver {
public:
    enum Kind { news = 0, activities = 1 };
    explicit WebViewLayer(int kind = news) : m_kind(kind == activities ? activities : news) {}
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;
    void update(float) override;
    void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) override;

private:
    void openPage();
    void closePage();
    void activityClicked(int tag);
    void runAction();

    const Kind m_kind;
    bool m_isPageOpen = false;
    Ref<ControlButton> m_close, m_entrances[3];
    Ref<Sprite> m_pictures[3];
};

// Registers the functions that open and close a board.
void registerNoticeBoard();
