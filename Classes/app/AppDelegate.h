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
    // Copies older versions' settings into the device's new key-value store.
    static void loadDataFromUserDefault();
    static void setSearchPaths();
    static void loadFirstTables();
    static void registerOwners();
};
