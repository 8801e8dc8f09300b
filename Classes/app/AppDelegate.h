// The application object: launch, background, foreground, end.
#pragma once

#include "engine/application.h"

class AppDelegate : public engine::Application {
public:
    ~AppDelegate() override;
    bool launchFinished() override;
    void enteredBackground() override;
    void willEnterForeground() override;

private:
    // On a device that has no key-value store yet: takes the older settings over.
    static void loadDataFromUserDefault();
    static void setSearchPaths();
    static void loadFirstTables();
    static void registerOwners();
};
