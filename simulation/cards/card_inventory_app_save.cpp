#include "simulation/cards/card_inventory_app_save.h"

#include <climits>

#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// The sign of the level tells whether the card was purchased.
void CardInventoryAppSave::AddToSave(const CardModule& card) {
    if (card.CopiesCount() == 0 && !card.Purchased()) return;
    CardSaveData& saved = data.cards.emplace_back();
    saved.uniqueId = SaveUniqueId(card.GetUniqueId());
    saved.level = card.Purchased() ? -card.Level() : card.Level();
    saved.copyCount = card.CopiesCount();
    saved.isNew = card.IsNew();
    saved.hasBeenInteractedWith = card.HasBeenInteractedWith();
    saved.wasPaidFor = card.WasPaidFor();
}

void CardInventoryAppSave::LoadTo(std::vector<CardData>& cardDatas) const {
    for (const CardSaveData& saved : data.cards) {
        CardData& card = cardDatas.emplace_back(RetrieveUniqueId(saved.uniqueId));
        card.level = std::abs(std::max(saved.level, -INT_MAX));
        card.copiesCount = saved.copyCount;
        card.wasPaidFor = saved.wasPaidFor;
        if (saved.level < 0) Add(card.cardState, CardStateFlag::Purchased);
        if (saved.isNew) Add(card.cardState, CardStateFlag::New);
        if (saved.hasBeenInteractedWith) Add(card.cardState, CardStateFlag::Interacted);
    }
}

}  // namespace Velmora
