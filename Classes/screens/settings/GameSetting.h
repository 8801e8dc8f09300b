// The settings page, with a row for each switch. A tap flips the switch and saves it on the device.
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
