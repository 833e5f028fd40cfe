/*
 * Copies the coffer and a city's day between the running game and their save records. A city's
 * record counts as a set when its nextClaimIndex isn't negative, the same test that HasSet makes
 * on the day, so saving and loading agree on what an undrawn set is.
 */
#include "features/board/wheel/stillyard_saves.h"

#include "core/time/time_service.h"
#include "simulation/player/wallet.h"

namespace Velmora {

void StillyardMainAppSave::AddToSave(const Wallet& coffer) {
    WalletExtensions::TransferFrom(data.walletSave, coffer);
}

void StillyardMainAppSave::LoadTo(Wallet& coffer) const {
    // Cleaned first, so that loading replaces what the coffer held instead of adding to it.
    coffer.Clean();
    WalletExtensions::TransferTo(data.walletSave, coffer);
}

void StillyardCityAppSave::AddToSave(const StillyardDay& day) {
    data.generationDate =
        Timestamp::FromDateTime(day.HasSet() ? day.generationDate : TimeService::UtcNowTime());
    if (!day.HasSet()) return;
    data.lastClaimIndex = day.lastClaimIndex;
    data.nextClaimIndex = day.nextClaimIndex;
    data.claimCount = day.claimCount;
    data.freeClaimConsumed = day.freeClaimConsumed;
    data.adClaimConsumed = day.adClaimConsumed;
    // Ids are appended while the win order below is replaced, so the record must start with empty
    // lists or the two would no longer match.
    for (const UniqueId& card : day.generatedCardIds) data.generatedCardSet.push_back(SaveUniqueId(card));
    for (const UniqueId& slot : day.generatedSlotIds) data.generatedSlotIds.push_back(SaveUniqueId(slot));
    data.generatedWinOrder = day.winOrder;
    data.wonCards = day.wonCards;
}

StillyardDay StillyardCityAppSave::Load() const {
    StillyardDay day;
    // The day goes back with its defaults, both indices at -1, and whatever else the record holds
    // is ignored.
    if (data.nextClaimIndex < 0) return day;
    day.generationDate = ToDateTime(data.generationDate, TimeService::UtcNowTime());
    day.lastClaimIndex = data.lastClaimIndex;
    day.nextClaimIndex = data.nextClaimIndex;
    day.claimCount = data.claimCount;
    day.freeClaimConsumed = data.freeClaimConsumed;
    day.adClaimConsumed = data.adClaimConsumed;
    for (const auto card : data.generatedCardSet) day.generatedCardIds.push_back(RetrieveUniqueId(card));
    for (const auto slot : data.generatedSlotIds) day.generatedSlotIds.push_back(RetrieveUniqueId(slot));
    day.winOrder = data.generatedWinOrder;
    day.wonCards = data.wonCards;
    return day;
}

void StillyardCityAppSave::Upgrade(std::uint32_t previous, std::uint32_t) {
    data.Upgrade(previous, TimeService::UtcNowTime());
}

}  // namespace Velmora
