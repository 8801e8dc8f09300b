// The filter for the gifts on the page of wishes: a checkbox for each kind and quality.
#pragma once

#include <array>

#include "Classes/ui/PopBox.h"

class FriendDemandOption : public ModalLayer, public DesignerOwner {
public:
    using Filter = std::vector<bool>;

    FriendDemandOption(Filter filter, std::function<void(const Filter&)> done)
        : m_filter(std::move(filter)), m_done(std::move(done)) {}
    bool init() override;
    void bind(Bindings& file) override;

private:
    struct Option {
        Ref<ControlButton> button;
        Ref<Node> mark;
    };
    void toggle(const ControlButton& button);
    void close();

    Filter m_filter;
    const std::function<void(const Filter&)> m_done;
    std::array<Option, 8> m_options;
    Ref<ControlButton> m_ok;
};
