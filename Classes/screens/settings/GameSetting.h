// The settings: a row for each switch. They hold from the tap on, and the device remembers them.
#pragma once

#include "Classes/ui/RowList.h"
#include "engine/designer.h"

class GameSetting : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void flip(int index);
    Ref<RowList> m_list;
};
