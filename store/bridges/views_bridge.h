#pragma once

#include "store/bridges/bridge.h"

namespace Velmora {

enum class ViewEnum {
    GameStoreOffers,
    GameStoreCardShop,
    GameStoreEndlessShop,
    GameStoreGachaInfo,
    GameStoreGetItemsCeremony,
    GameStoreSimpleRewardsCeremony
};

// What a screen of the store is opened with.
struct BaseViewData {
    virtual ~BaseViewData() = default;
};

// The same, as the game's view manager passes it on.
struct VelmoraBaseViewData {
    std::shared_ptr<BaseViewData> bridgeViewData;
};

class ViewsBridgeConnector : public BridgeConnector {
public:
    virtual void ShowView(ViewEnum view, std::shared_ptr<BaseViewData> data) = 0;
};

class ViewsBridge : public Bridge<ViewsBridge, ViewsBridgeConnector> {
public:
    void ShowView(ViewEnum view, std::shared_ptr<BaseViewData> data) {
        if (bridgeConnector) bridgeConnector->ShowView(view, std::move(data));
    }
};

}  // namespace Velmora
