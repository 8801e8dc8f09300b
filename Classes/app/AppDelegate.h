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
    // Copies the settings of older versions into the device's key-value store, if that doesn't exist yet.
    static void loadDataFromUserDefault();
    static void setSearchPaths();
    static void loadFirstTables();
    static void registerOwners();
};
