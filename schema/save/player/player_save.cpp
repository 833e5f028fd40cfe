/*
 * Fills the record of a new player and upgrades older ones by one version per call, from 1 by
 * copying draw times and from 2 by setting the default picture. Other versions stay unchanged.
 */
#include "schema/save/player/player_save.h"

#include "schema/save/clock_face.h"

namespace Velmora {

void PlayerSave::SetDefaults() {
    const auto never = ClockFaceOf(DateTime::Min());
    playerLevel = 1;
    wallet.emplace();
    picture = defaultPicture;
    lastTimestampFreePackClaimed = never;
    lastDayServerTimestamp = never;
}

void PlayerSave::Upgrade(std::uint32_t from) {
    if (from == 1) {
        // There was one time for both decks of a city.
        for (const auto& [city, nextDraw] : nextChanceDrummetCardDrawPerCity) {
            ChanceDrummetData decks;
            decks.nextDrawTimestamp = nextDraw;
            decks.isChanceCardClaimed = true;
            // A city that already has an entry keeps it.
            nextChanceDrummetCardDrawPerCityWithBonus.try_emplace(city, decks);
        }
    } else if (from == 2) {
        picture = defaultPicture;
    } else {
        return;
    }
    version = from + 1;
}

}  // namespace Velmora
