// The page of an event with offers that one earns: what it is about and how long it lasts, then a row for
// each offer.
#pragma once

#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/RowList.h"

struct OfferSource {
    std::string headKey;  // the first row's layout
    std::function<std::vector<RewardOffer>()> offers;
    std::function<int()> secondsLeft;
    std::function<void(std::uint32_t id)> take;
    std::function<void(ListRow& head)> dressHead = {};  // with what only this event tells
};

class OfferList : public Layer {
public:
    explicit OfferList(OfferSource source) : m_source(std::move(source)) {}
    bool init() override;
    // What has changed; the list stays where it is.
    void refresh();

private:
    void updateTime();

    const OfferSource m_source;
    std::vector<RewardOffer> m_offers;
    Ref<RowList> m_list;
};
