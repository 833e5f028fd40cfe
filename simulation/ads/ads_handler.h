#pragma once

#include <functional>

#include "core/ids/unique_id.h"
#include "core/messaging/message_owner.h"
#include "core/update/update_messages.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"

namespace Velmora {

// Offers ads for a feature: ask for the status of each, show the offer while IsAdAvailable, play it when the
// player wants to. No callback comes after Cleanup, or after the handler is gone.
class AdsHandler : public Tracked, public MessageOwner, public IUpdatable {
public:
    explicit AdsHandler(std::string_view ownerName);

    void UpdateVideoAdStatus(const UniqueId& ad);
    // As of the last answer: false before the first, and unchanged by playing the ad.
    bool IsAdAvailable(const UniqueId& ad) const { return availableAds.contains(ad); }
    void SendPlayVideoAdRequest(const UniqueId& ad, std::function<void(bool isSuccess)> onAdWatched,
                                const UniqueId& source = {});
    // A second request for an ad is refused while the first is unanswered.
    bool IsStatusRequested(const UniqueId& ad) const { return requestedStatuses.contains(ad); }
    bool IsPlayRequested(const UniqueId& ad) const { return requestedAds.contains(ad); }
    void Cleanup();

    std::string OwnerName() const override { return name; }
    void OnRegularUpdate() override { ProcessMessages(); }

private:
    const std::string name;
    OrderedSet<UniqueId> requestedStatuses;
    OrderedSet<UniqueId> availableAds;
    OrderedMap<UniqueId, std::function<void(bool)>> requestedAds;
};

}  // namespace Velmora
