#pragma once

#include "data/save/protocol_app_save.h"
#include "engine/base/date_time.h"
#include "schema/save/events/vuruvodir/vuruvodir_save.h"

namespace Velmora {

// The player's part in one race.
struct VuruvodirEventData {
    std::string eventId;
    int bracket = 0;  // its tier
    std::string lobbyId;
    std::string scoreId;  // empty until the web service has given one
    std::int64_t scoreValue = 0;
    bool rewardRetrieved = false;
    DateTime eventJoinedDate;  // UTC

    bool IsScoreIdValid() const { return !scoreId.empty(); }
};

using VuruvodirEvents = OrderedMap<std::string, VuruvodirEventData>;

// The races that the player has joined with one provider.
class VuruvodirAppSave : public OwnedAppSave<VuruvodirSave> {
public:
    using OwnedAppSave::OwnedAppSave;  // by the id of the provider's event entity

    void AddToSave(const VuruvodirEvents& events, bool helpPopupDisplayed);
    void LoadTo(VuruvodirEvents& events, bool& helpPopupDisplayed) const;
};

}  // namespace Velmora
