/*
 * Answers the store's ad requests with an AdsHandler. The core item made at the end creates the
 * provider, which passes play and status requests on to the handler and keeps it until it is
 * destroyed itself. IsAdAvailable doesn't create the handler, so it is false until a first request
 * has been made.
 */
#include "core/util/safe_invoke.h"
#include "engine/device/rewarded_ads.h"
#include "simulation/ads/ads_handler.h"
#include "store/bridges/ads_bridge.h"
#include "store/connectors/bridge_service.h"

namespace Velmora {
namespace {

class AdsBridgeServiceProvider;
using AdsBridgeService = BridgeServiceOf<AdsBridgeServiceProvider>;
using VelmoraAdsBridgeConnector = ProviderConnector<AdsBridge, AdsBridgeServiceProvider>;

class AdsBridgeServiceProvider
    : public ProviderFor<AdsBridgeService, AdsBridgeServiceProvider, BridgeProviderBehaviour>,
      public AdsBridgeConnector {
public:
    void WatchAnAd(const std::string& adId, const std::string& sourceId,
                   std::function<void(bool)> done) override {
        const UniqueId ad(adId);
        // The same ad can't be requested twice at a time; the second caller is told at once that
        // nothing was watched.
        if (Handler().IsPlayRequested(ad)) return SafeInvoke(done, false);
        // An empty sourceId becomes a default UniqueId rather than one made from an empty string.
        Handler().SendPlayVideoAdRequest(ad, std::move(done),
                                         sourceId.empty() ? UniqueId() : UniqueId(sourceId));
    }

    // Several items may share an ad.
    void UpdateVideoAdStatus(const std::string& adId) override {
        const UniqueId ad(adId);
        // A request under way serves them all, so a second one isn't sent.
        if (!Handler().IsStatusRequested(ad)) Handler().UpdateVideoAdStatus(ad);
    }

    // The game would wait for the network's next video for as long as it takes, behind the loading view.
    bool IsAdAvailable(const std::string& adId) const override {
        return adsHandler && adsHandler->IsAdAvailable(UniqueId(adId)) &&
               RewardedAds::Current().IsAvailable();
    }

    void OnDestroyed() override { adsHandler.reset(); }

private:
    AdsHandler& Handler() {
        if (!adsHandler) adsHandler.emplace(Name());
        return *adsHandler;
    }

    std::optional<AdsHandler> adsHandler;
};

}  // namespace

std::unique_ptr<ICoreItem> MakeAdsBridgeConnector() {
    return std::make_unique<VelmoraAdsBridgeConnector>();
}

}  // namespace Velmora
