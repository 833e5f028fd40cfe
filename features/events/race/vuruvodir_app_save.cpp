/*
 * Copies the joined races between the map used at run time and the flat list in the save, one row
 * for each race, in both directions.
 */
#include "features/events/race/vuruvodir_app_save.h"

namespace Velmora {

void VuruvodirAppSave::AddToSave(const VuruvodirEvents& events, bool helpPopupDisplayed) {
    // Starts from an empty list, so a second call replaces the rows instead of doubling them.
    data.events.clear();
    data.helpPopupDisplayed = helpPopupDisplayed;
    for (const auto& [id, event] : events) {
        VuruvodirData& stored = data.events.emplace_back();
        stored.eventId = event.eventId;
        stored.bracket = event.bracket;
        stored.lobbyId = event.lobbyId;
        stored.scoreId = event.scoreId;
        stored.scoreValue = event.scoreValue;
        stored.rewardRetrieved = event.rewardRetrieved;
        stored.eventJoinedDate = Timestamp::FromDateTime(event.eventJoinedDate);
    }
}

void VuruvodirAppSave::LoadTo(VuruvodirEvents& events, bool& helpPopupDisplayed) const {
    events.clear();
    helpPopupDisplayed = data.helpPopupDisplayed;
    for (const VuruvodirData& stored : data.events) {
        // The map key isn't stored but taken again from the row's event id, so of two rows with
        // one id the later wins. DateTime::Min() is the fallback for the joining date.
        events[stored.eventId] = {.eventId = stored.eventId,
                                  .bracket = stored.bracket,
                                  .lobbyId = stored.lobbyId,
                                  .scoreId = stored.scoreId,
                                  .scoreValue = stored.scoreValue,
                                  .rewardRetrieved = stored.rewardRetrieved,
                                  .eventJoinedDate = ToDateTime(stored.eventJoinedDate, DateTime::Min())};
    }
}

}  // namespace Velmora
