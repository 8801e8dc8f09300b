// The guide: sixteen articles on one long page. A tap on a topic scrolls to its article.
#pragma once

#include <string>

#include "Classes/ui/NamedParts.h"
#include "Classes/ui/Q9_ScrollView.h"

class GameGuideLayer : public Layer, public DesignerOwner, public NamedParts {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void scrollTo(float offset);
    void shift(const std::string& member, float up);

    Ref<Q9_ScrollView> m_scrollView;
};
