/*
 * Translates cards between the game and the records of a save. A CardModule is first reduced to a
 * CardData, and the second overload writes that; LoadTo reads the records back into CardData. The
 * two directions must stay in step, above all on the sign of the level, which needs levels of at
 * least 1 because zero has no sign.
 */
#include "simulation/cards/card_inventory_app_save.h"

#include <climits>

#include "simulation/modules/cards/card_module.h"

namespace Velmora {

void CardInventoryAppSave::AddToSave(const CardModule& card, int loadedLevel) {
    CardData state(card.GetUniqueId());
    // With a highest level of 10, a loaded 12 is written back as 12, while a loaded 8 gives way to
    // the card's present level.
    state.level = loadedLevel > card.MaxLevel() ? loadedLevel : card.Level();
    state.copiesCount = card.CopiesCount();
    state.wasPaidFor = card.WasPaidFor();
    if (card.Purchased()) Add(state.cardState, CardStateFlag::Purchased);
    if (card.IsNew()) Add(state.cardState, CardStateFlag::New);
    if (card.HasBeenInteractedWith()) Add(state.cardState, CardStateFlag::Interacted);
    AddToSave(state);
}

// The sign of the level tells whether the card was purchased.
void CardInventoryAppSave::AddToSave(const CardData& card) {
    const bool isPurchased = HasEither(card.cardState, CardStateFlag::Purchased);
    if (card.copiesCount == 0 && !isPurchased) return;
    CardSaveData& saved = data.cards.emplace_back();
    saved.uniqueId = SaveUniqueId(card.uniqueId);
    saved.level = isPurchased ? -card.level : card.level;
    saved.copyCount = card.copiesCount;
    saved.isNew = HasEither(card.cardState, CardStateFlag::New);
    saved.hasBeenInteractedWith = HasEither(card.cardState, CardStateFlag::Interacted);
    saved.wasPaidFor = card.wasPaidFor;
}

void CardInventoryAppSave::LoadTo(std::vector<CardData>& cardDatas) const {
    for (const CardSaveData& saved : data.cards) {
        CardData& card = cardDatas.emplace_back(RetrieveUniqueId(saved.uniqueId));
        // The lowest int has no positive counterpart, so it is raised by one before std::abs.
        card.level = std::abs(std::max(saved.level, -INT_MAX));
        card.copiesCount = saved.copyCount;
        card.wasPaidFor = saved.wasPaidFor;
        if (saved.level < 0) Add(card.cardState, CardStateFlag::Purchased);
        if (saved.isNew) Add(card.cardState, CardStateFlag::New);
        if (saved.hasBeenInteractedWith) Add(card.cardState, CardStateFlag::Interacted);
    }
}

}  // namespace Velmora
