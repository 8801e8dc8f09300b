// The skills of the player's heroes. A tap on one leads to where it is raised.
#pragma once

#include "Classes/ui/RowList.h"
#include "Classes/ui/Workshop.h"

class SkillLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void showSkills(std::uint32_t cardId);
    void open(std::size_t skill);

    Ref<CardStrip> m_strip;
    Ref<RowList> m_list;
    Ref<TextLabel> m_empty;
};
