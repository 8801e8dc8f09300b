// The guide: sixteen articles on one long page. A tap on a topic scrolls to its article.
#pragma once

#include <map>
#include <string>

#include "Classes/ui/Q9_ScrollView.h"
#include "engine/designer.h"

class GameGuideLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void scrollTo(float offset);
    void shift(const std::string& member, float up);

    std::map<std::string, Ref<Node>, std::less<>> m_parts;
    Ref<Q9_ScrollView> m_scrollView;
};
