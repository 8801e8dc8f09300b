// The page after a stage battle with a helper: his hero, the friend points gained and, if he isn't a friend
// yet, the question whether to add him.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "engine/designer.h"
#include "engine/label.h"

class AddFriendLayer : public engine::Layer, public engine::DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(engine::Bindings& file) override;
    void OnQuestErrorCallback(ErrorNo& reply) override;

private:
    engine::Ref<engine::TextLabel> m_formationAdd, m_addPoint, m_pointNow, m_name, m_level, m_ifAddFriend;
    engine::Ref<engine::Node> m_pic, m_sureSprite, m_cancelSprite, m_oneBtnSprite, m_won, m_lost;
};
