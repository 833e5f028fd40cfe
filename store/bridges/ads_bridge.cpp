/*
 * Passes the store's ad requests on to the connector. While there is none, an ad counts as
 * unavailable, and an attempt to watch one is answered with false at once, so the caller isn't
 * left waiting.
 */
#include "store/bridges/ads_bridge.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

void AdsBridge::WatchAnAd(const std::string& adId, const std::string& sourceId,
                          std::function<void(bool)> done) {
    if (!bridgeConnector) return SafeInvoke(done, false);
    bridgeConnector->WatchAnAd(adId, sourceId, std::move(done));
}

void AdsBridge::UpdateVideoAdStatus(const std::string& adId) {
    if (bridgeConnector) bridgeConnector->UpdateVideoAdStatus(adId);
}

bool AdsBridge::IsAdAvailable(const std::string& adId) const {
    return bridgeConnector && bridgeConnector->IsAdAvailable(adId);
}

}  // namespace Velmora
