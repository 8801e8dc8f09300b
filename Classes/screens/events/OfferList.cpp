// The list of an event page with offers.
#include "Classes/screens/events/OfferList.h"

#include "Classes/ui/Screen.h"

namespace {

const Rect kList{40, 130, 584, 710};
constexpr Size kRow{584, 292};

// A row that can show the list's head as well as an offer, since lists reuse their rows. The row is empty if
// its layout is damaged.
class OfferRow : public Layer {
public:
    explicit OfferRow(const OfferSource& source) : m_source(source) {}

    void showHead() {
        if (!m_head)
            addChild(m_head = create<ListRow>(m_source.headKey));
        turnTo(true);
        if (m_head && m_source.dressHead)
            m_source.dressHead(*m_head);
        showTime();
    }
    void show(const RewardOffer& offer) {
        if (!m_offer)
            addChild(m_offer = create<RewardRow>(m_source.take));
        turnTo(false);
        if (m_offer)
            m_offer->show(offer);
    }
    void showTime() {
        if (!m_head)
            return;
        constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
        const int left = m_source.secondsLeft();
        m_head->setText("day", formatText("%d", left / kDay));
        m_head->setText("hour", formatText("%d", left % kDay / kHour));
        m_head->setText("minute", formatText("%d", left % kHour / kMinute));
        m_head->setText("second", formatText("%d", left % kMinute));
    }

private:
    void turnTo(bool head) {
        if (m_head)
            m_head->setVisible(head);
        if (m_offer)
            m_offer->setVisible(!head);
    }

    const OfferSource& m_source;
    Ref<ListRow> m_head;
    Ref<RewardRow> m_offer;
};

}  // namespace

bool OfferList::init() {
    m_offers = m_source.offers();
    m_list = create<RowList>(kList, kRow);
    m_list->rows<OfferRow>(
        [this](OfferRow& row, int index) {
            if (index == 0)
                row.showHead();
            else
                row.show(m_offers[static_cast<std::size_t>(index) - 1]);
        },
        std::cref(m_source));
    addChild(m_list, -1);
    m_list->show(static_cast<int>(m_offers.size()) + 1);
    m_list->table()->setClips(false);  // the hub clips the whole page
    startTimer("time", {.interval = 1}, [this](float) { updateTime(); });
    return true;
}

void OfferList::refresh() {
    updateTime();  // otherwise the countdown's next second would count as a change, which cancels a press
    m_offers = m_source.offers();
    m_list->refresh(static_cast<int>(m_offers.size()) + 1);
}

void OfferList::updateTime() {
    m_list->forEachInSight<OfferRow>([](OfferRow& row, int index) {
        if (index == 0)
            row.showTime();
    });
}
