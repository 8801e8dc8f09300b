// When the game offers to share an event on a social network, and with which text ("social_config.xml").
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

enum E_SocialShareEventType : int {  // an int: a file may hold numbers that aren't listed here
    kShareCardObtained = 0,
    kSharePlayerLevel = 1,
    kShareProgress = 2,  // a tower floor or a stage
    kShareLogin = 3,
    kShareEquipUpgrade = 4,
};

struct ShareEventData {
    E_SocialShareEventType eventType = kShareCardObtained;
    std::vector<int> conditionValues;
    std::string triggerValue;
    std::string defaultText;  // has placeholders for `engine::formatText`
    int frequenceType = 0;
    int frequenceOffset = 0;  // for `kShareLogin`: seconds until the next offer
};

// If an event has several rows, the first one counts.
class SocialConfig : public Table<SocialConfig> {
public:
    bool LoadSocialconfig(const std::string& path);

    bool isPullTheTrigger(E_SocialShareEventType type, int value) const;
    std::string getDefaultTextByEvent(E_SocialShareEventType type) const;  // empty if the event has no row
    // Least seconds between two offers at logins. The first call's result stays, even if the table changes.
    int getLoginOffset();

private:
    const ShareEventData* find(E_SocialShareEventType type) const;

    std::vector<ShareEventData> m_rows;
    int m_loginOffset = -1;
};
