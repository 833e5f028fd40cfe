#pragma once

#include "store/bridges/bridge.h"

namespace Velmora {

class AdsBridgeConnector : public BridgeConnector {
public:
    virtual void WatchAnAd(const std::string& adId, const std::string& sourceId,
                           std::function<void(bool wasWatched)> done) = 0;
    virtual void UpdateVideoAdStatus(const std::string& adId) = 0;
    virtual bool IsAdAvailable(const std::string& adId) const = 0;
};

class AdsBridge : public Bridge<AdsBridge, AdsBridgeConnector> {
public:
    void WatchAnAd(const std::string& adId, const std::string& sourceId,
                   std::function<void(bool wasWatched)> done);
    // Answered a few frames later. It may be asked at any time.
    void UpdateVideoAdStatus(const std::string& adId);
    bool IsAdAvailable(const std::string& adId) const;  // as of the last answer
};

}  // namespace Velmora
