#pragma once

#include <map>

#include "engine/scene/component.h"
#include "store/database/store_records.h"

namespace Velmora {

class CurrencyHudWidget;
class GetMoreCurrencyWidget;

// Unlocks the plus buttons of the top bar once the store is open, and offers its money for videos below them.
class CurrencyHudWidgetGameStoreAdapterController : public Component {
public:
    static constexpr double CHECK_INTERVAL_WAIT_GAMESTORE_READY = 3,
                            CHECK_INTERVAL_WAIT_GET_MORE_BUTTON_READY = 1;

    void TryInit(bool force = false);
    void RefreshButton();

    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& adapter);

private:
    enum class State { FirstInit, RetryInit, RegisteredToGameStore };

    void ShowOffer(const Ref<GetMoreCurrencyWidget>& widget, GameStoreItemTypeEnum type);

    Ref<CurrencyHudWidget> legacyCurrencyHudWidget;

    State controllerState = State::FirstInit;
    double lastUpdateCheckTime = 0;
    double currentCheckInterval = CHECK_INTERVAL_WAIT_GAMESTORE_READY;
    ShopItems offers;  // those for a video; kept for its memory, since it is asked for every second
    std::map<GameStoreItemTypeEnum, bool> isOffered;
};

}  // namespace Velmora
