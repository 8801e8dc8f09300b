// The page where a hero's skill is raised.
#pragma once

#include "Classes/ui/SkillBench.h"

class SkillUpLayer : public SkillBench {
public:
    SkillUpLayer();
    void OnSkillUpCallback(SkillUpResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { showUpgrade(); }

protected:
    SkillUpgrade upgrade() const override;
    void askToRaise() override;
};
