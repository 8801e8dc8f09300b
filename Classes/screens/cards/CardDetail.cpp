// Opens the details or the training of a card.
#include "Classes/screens/cards/CardDetail.h"

#include "Classes/core/CardLists.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/CardState.h"
#include "Classes/ui/Things.h"
#include "share/include/LocaleConfig.h"

void openMyCard(std::uint32_t cardId) {
    openDetails(Thing::card, cardId, From::bag);
}

void trainCard(std::uint32_t cardId) {
    playSound(kWorkshopSound);
    // For a card that can't be trained, the training page would show another hero.
    const IdList heroes = GetTrainableAllID();
    if (std::ranges::find(heroes, cardId) == heroes.end())
        return ShowLightweightNotification(LocalizedText("train_error_limit"));
    trainState().selectCardId = cardId;
    JumpScene(SCENE_CARD_TRAIN);
}
