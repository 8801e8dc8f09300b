// The options hub: settings, the guide, and the rows that the device adds; a gift code leads on from here
// too.
#pragma once

#include "Classes/screens/settings/SocialSettingLayer.h"
#include "Classes/ui/RowList.h"

class GameGuideMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void bind(Bindings& file) override;

    // The hub on stage; null without one.
    static GameGuideMenu* SharedInstance() { return m_instance; }
    // The social accounts, over the list.
    void showSocialLayer();

private:
    inline static GameGuideMenu* m_instance = nullptr;
    Ref<RowList> m_list;
    Weak<SocialSettingLayer> m_accounts;
    bool m_hadAccounts = false;  // open before
};
