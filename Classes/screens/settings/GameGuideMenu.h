// The options page: settings, guide, rows that the device adds, and a button for gift codes.
#pragma once

#include "Classes/screens/settings/SocialSettingLayer.h"
#include "Classes/ui/RowList.h"

class GameGuideMenu : public Layer, public DesignerOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void bind(Bindings& file) override;

    // The options page on stage; null if there is none.
    static GameGuideMenu* SharedInstance() { return m_instance; }
    // Opens the box of social accounts over the page.
    void showSocialLayer();

private:
    inline static GameGuideMenu* m_instance = nullptr;
    Ref<RowList> m_list;
    Weak<SocialSettingLayer> m_accounts;
    bool m_hadAccounts = false;  // the box of social accounts has been open on this visit
};
