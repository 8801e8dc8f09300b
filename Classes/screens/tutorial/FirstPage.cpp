// One page of the story.
#include "Classes/screens/tutorial/FirstPage.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/Sounds.h"

// Loads the story page, whose button leads to the choice of a hero below stage 4 (FRESHER_4_7),
// and otherwise stores stage 10 (FRESHER_DONE) and opens the home scene.
bool FirstPage::init() {
    if (const auto root = readDesignerFile("first_page.xml", this))
        addChild(root);
    return true;
}

void FirstPage::bind(Bindings& file) {
    file.button("next", [] {
        playClick();
        ServerRecord* const records = ServerRecord::GetInstance();
        if (records->getIntegerForKey("tutorialsScene") < 4)
            return JumpScene(SCENE_CHOOSE_ROLE);
        records->setIntegerForKey("tutorialsScene", 10);
        JumpScene(SCENE_HOME);
    });
}
