// Boxes in which a character speaks: a card's picture, its name and a text. `TalkBox` shows page after page,
// then closes; `TalkBox2` asks a question, and stays until a handler removes it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"
#include "share/include/FresherConfig.h"

// The config id of the card that speaks for the player: his current team's leader. 0 without a leader.
int leaderKind();
// Adds the speaker's card at the layout's marker, or in the middle of the screen if there is no marker.
Ref<Node> showSpeaker(Node& box, const Ref<Sprite>& marker, int cardConfigId);

class TalkBox : public ModalLayer, public DesignerOwner {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    // To be called before the box is shown. `ended` is called after the last page, before the finish handler.
    void setFunc(std::function<void()> ended, std::vector<_TalkBoxContent> pages);
    void AddContent(_TalkBoxContent page) { m_contents.push_back(std::move(page)); }
    void SetFinishHandler(std::function<void()> finished) { m_finished = std::move(finished); }

private:
    void showContent();
    void clickSureCallback();

    std::vector<_TalkBoxContent> m_contents;
    std::size_t m_curIndex = 0;
    std::function<void()> m_ended, m_finished;
    Ref<ControlButton> m_sureBtn;
    Ref<Sprite> m_ico;
    Ref<TextLabel> m_name, m_text;
    Ref<Node> m_card;
};

class TalkBox2 : public ModalLayer, public DesignerOwner {
public:
    bool init() override;
    void onEnter() override;
    void bind(Bindings& file) override;

    void SetConfigId(int cardConfigId) { m_configId = cardConfigId; }
    void SetText(const std::string& text) { m_content = text; }
    void SetConfirmHandler(std::function<void()> handler) { m_confirm = std::move(handler); }
    void SetCancelHandler(std::function<void()> handler) { m_cancel = std::move(handler); }
    void RemoveSelf() { removeFromParent(); }

private:
    int m_configId = 0;
    std::string m_content;
    std::function<void()> m_confirm, m_cancel;
    Ref<ControlButton> m_confirmBtn, m_cancelBtn;
    Ref<Sprite> m_figure;
    Ref<TextLabel> m_name, m_text;
};
