/*
 * Sets both claim indexes to -1 by default, and upgrades versions 1 to 4 by clearing cards and
 * claims, renewing the date and raising the version by one.
 */
#include "schema/save/stillyard/stillyard_city_save.h"

namespace Velmora {

void StillyardCitySave::SetDefaults() {
    lastClaimIndex = -1;
    nextClaimIndex = -1;
}

void StillyardCitySave::Upgrade(std::uint32_t from, DateTime now) {
    if (from < 1 || from > 4) return;
    SetDefaults();
    generationDate = Timestamp::FromDateTime(now);
    claimCount = 0;
    freeClaimConsumed = false;
    generatedCardSet.clear();
    generatedWinOrder.clear();
    generatedSlotIds.clear();
    version = from + 1;
}

}  // namespace Velmora
