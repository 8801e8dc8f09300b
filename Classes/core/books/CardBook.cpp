// The book for changes of the player's cards: selling, feeding, evolving, exchanging attributes, training,
// raising skills, decomposing and composing.

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/SkillTutorialConfig.h"

namespace {

// Makes the skill tutorial due, once for each card level that triggers it.
void remindOfSkills(unsigned cardLevel) {
    // The test needs both the player's level and the card's. If it fails, nothing is recorded, so
    // a later call for the same card level can still make the tutorial due.
    if (!SkillTutorialConfig::GetInstance()->isTriggerTipCondition(
            static_cast<unsigned>(g_my_player_info.level), cardLevel))
        return;
    // Each card level has a key of its own: level 20 gives "IsShowedSkillUpgradeTutorial20", so
    // having seen the tutorial at one level doesn't suppress it at another.
    const std::string key = engine::formatText("IsShowedSkillUpgradeTutorial%d", cardLevel);
    if (ServerRecord::GetInstance()->getIntegerForKey(key) != 0)
        return;
    // The mark is set when the tutorial becomes due, not when it is shown. A second card that
    // reaches the same level therefore returns above.
    ServerRecord::GetInstance()->setIntegerForKey(key, 1);
    teamState().skillTutorialDue = true;
}

// Shows how many fragments a card gives. Call it before the card is removed.
void showFragments(const CardDecomposeResult& reply) {
    constexpr int kFragments = 40;  // the item that every decomposed card gives
    // Name and quality are read from the player's own copy of the card. If that is gone already,
    // there is nothing to describe and no notice appears.
    const CardData* const card = my_card_data_manager.GetByID(reply.cardId);
    if (!card)
        return;
    // No record means that the player holds none yet; the sum below then counts from 0.
    const ItemData* const before = my_item_data_manager.GetByID(kFragments);
    int gained = 0;
    // The reply gives the new total, so the gain is the difference: a total of 130 with 90 held
    // shows 40. If the reply doesn't list the item, the notice shows 0.
    for (const ItemData& item : reply.gained.items)
        if (item.itemId == kFragments)
            gained = toInt(std::int64_t{item.count} - (before ? before->count : 0));
    ShowLightweightNotification(
        engine::formatText(LocalizedText("decompose_success_info"),
                           LocalizedText(engine::formatText("quality%d", card->quality)),
                           CardConfig::GetInstance()->GetName(static_cast<int>(card->configId)), gained));
}

// Each handler tests for a refusal first and returns through refuse(), so a refused order takes
// nothing from its reply into the cards, items or gold held here.
class CardBook : public IEventObserver {
public:
    void OnSellCardsMessageCallBack(SellCardResult& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        for (const std::uint32_t card : reply.soldCardIds)
            my_card_data_manager.RemoveById(card);
    }
    // The reply's card may lack quality, skills and life: the first two are kept, and life is computed.
    void OnStrengResultCallback(StrengthenResult& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        // The list may name the card that was fed. With card 7 fed and 7, 8, 9 listed, just 8 and
        // 9 go; without the test, the lookup below would no longer find the old record of 7.
        for (const std::uint32_t id : reply.consumedCardIds)
            if (id != reply.card.id)
                my_card_data_manager.RemoveById(id);
        // Gold is taken over before the early return below, so it is right even if the card or its
        // configuration can't be found.
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        const CardData* const before = my_card_data_manager.GetByID(reply.card.id);
        const S_CardConfig* const config =
            CardConfig::GetInstance()->FindCardConfig(static_cast<int>(reply.card.configId));
        // The old record supplies quality and skills, and the configuration is needed to compute
        // life. Without both, the card couldn't be completed, so the held one stays as it is.
        if (!before || !config)
            return;
        // The new record is completed in a local copy. Everything needed from `before` must be
        // read before AddByID() replaces the record under the same id.
        CardData card = reply.card;
        card.quality = before->quality;
        card.skills = before->skills;
        card.life = static_cast<std::uint32_t>(
            cardStatsAt(*config, GetCardProperty::getCardLevel(&card, config), static_cast<int>(card.star))
                .life);
        my_card_data_manager.AddByID(card.id, card);
        remindOfSkills(card.level);
    }
    void OnEvolutionResultCallback(EvolveResult& reply) override {
        if (!reply.success)
            return refuse();
        gainCards({reply.card});
        // The ids are signed in this reply, while the card and team managers work with unsigned
        // ones, hence the cast.
        for (const std::int32_t consumed : reply.consumedCardIds) {
            const auto id = static_cast<std::uint32_t>(consumed);
            // The evolved card may carry the id of one that was used up. It has been stored by
            // gainCards() above, so removing that id would delete the result.
            if (id == reply.card.id)
                continue;
            my_card_data_manager.RemoveById(id);
            // A card that is used up must leave the teams as well, or they would go on naming an
            // id that the card manager no longer has.
            g_team_manager.removeCard(id);
        }
        // Counts are set one by one, and just for items that the player already has a record of;
        // other items in the reply are passed over.
        for (const ItemData& item : reply.itemCounts)
            if (my_item_data_manager.GetByID(static_cast<std::uint32_t>(item.itemId)))
                setItemCounts(std::vector{item});
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
    }
    void OnCardTransformCallback(AckTranslateCardAttr& reply) override {
        if (reply.result != 0)
            return refuse();
        applyReward(reply);
        gainCards({reply.hero2, reply.hero1});
    }
    void OnTrainCardCallback(TrainCardResult& reply) override {
        // There are two accepted outcomes. An unlucky training isn't a refusal: the reward, the
        // item's new count and the card are taken over just as after a success.
        if (reply.result != reply.trained && reply.result != reply.unlucky)
            return refuse();
        applyReward(reply);
        setItemCounts(std::vector<ItemData>{
            {.itemId = static_cast<int>(reply.itemId), .count = static_cast<int>(reply.itemCount)}});
        gainCards({reply.card});
    }

    // --- skills
    void OnSkillUpCallback(SkillUpResult& reply) override {
        // Here 0 means refused, whereas in OnCardTransformCallback() 0 means accepted. The replies
        // don't share one convention, so check each record before copying a test.
        if (reply.success == 0)
            return refuse();
        // The reward is applied before the card is looked up, so it isn't lost if the card is
        // gone.
        applyReward(reply);
        CardData* const card = my_card_data_manager.GetByID(reply.cardId);
        if (!card)
            return;
        raiseSkill(card->skills, reply.skillId, reply.skillLevel);
    }

    // --- fragments
    void OnCardDecomposeResultCallback(CardDecomposeResult& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        // This must come before EndDecompose(): the gain is measured against the old item count,
        // and would come out as 0 once the new total is in place.
        showFragments(reply);
        EndDecompose(reply);
    }
    void OnCardComposeResultCallback(CardComposeResult& reply) override {
        if (!reply.success)
            return refuse();
        EndCompose(reply);
    }
};

}  // namespace

// The first call creates the book and later calls return the same object, so books() can keep its
// address.
IEventObserver& cardBook() {
    static CardBook& book = *new CardBook;  // never destroyed: the connection refers to it until the end
    return book;
}
