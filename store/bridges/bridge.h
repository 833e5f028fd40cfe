#pragma once

#include "engine/app/application.h"
#include "engine/base/event.h"

namespace Velmora {

// The game's half of a bridge, as the store sees it. The boot puts one into each bridge. Implementers are Tracked.
class BridgeConnector {
public:
    virtual ~BridgeConnector() = default;
};

// The store's half of a bridge. It lasts as long as the application, and so do subscriptions to its events; its
// connector is new with every boot. While there is none, calls do nothing and amounts are zero.
template <class TBridge, class TConnector>
class Bridge {
public:
    static TBridge& Instance() { return Application::Current().Get<TBridge>(); }
    void SetConnector(TConnector* connector) { bridgeConnector = connector; }

protected:
    Ref<TConnector> bridgeConnector;
};

}  // namespace Velmora
