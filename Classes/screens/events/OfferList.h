// The list of an event page with offers: a head with the event's text and the time left, then a row for each
// offer.
#pragma once

#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/RowList.h"

struct OfferSource {
    std::string headKey;  // layout of the head, the list's first row
    std::function<std::vector<RewardOffer>()> offers;
    std::function<int()> secondsLeft;
    std::function<void(std::uint32_t id)> take;
    std::function<void(ListRow& head)> dressHead = {};  // fills labels that only this event has
};

class OfferList : public Layer {
public:
    explicit OfferList(OfferSource source) : m_source(std::move(source)) {}
    bool init() override;
    // Redraws all rows and keeps the scroll position.
    void refresh();

private:
    void updateTime();

    const OfferSource m_source;
    std::vector<RewardOffer> m_offers;
    Ref<RowList> m_list;
};
