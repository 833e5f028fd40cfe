/*
 * Opens the store's screens in the game's view manager. The connector enters itself in ViewsBridge
 * when it is initialized; after that, ShowView translates the store's own view enum into a view id
 * and wraps the data for the view.
 */
#include "store/bridges/views_bridge.h"
#include "store/connectors/bridge_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

ViewId GetViewId(ViewEnum view) {
    switch (view) {
        case ViewEnum::GameStoreOffers:
            return View::GameStoreOffersView;
        case ViewEnum::GameStoreCardShop:
            return View::GameStoreCardShopView;
        case ViewEnum::GameStoreEndlessShop:
            return View::GameStoreEndlessShopView;
        case ViewEnum::GameStoreGachaInfo:
            return View::GameStoreGachaInfoView;
        case ViewEnum::GameStoreGetItemsCeremony:
            return View::GameStoreGetItemsCeremonyView;
        case ViewEnum::GameStoreSimpleRewardsCeremony:
            return View::GameStoreSimpleRewardsCeremonyView;
    }
    // The switch has no default, so compilers can warn when a new enum value is left out. At run
    // time such a value throws here instead of opening some other screen.
    throw ArgumentError(Format("The store has no view {0}", static_cast<int>(view)));
}

// Needs no service: the store's screens are views of the game's view manager.
class VelmoraViewsBridgeConnector : public Tracked, public ICoreItem, public ViewsBridgeConnector {
public:
    void CoreItemInitializeTask(ScenarioTask task) override {
        // Set before the task resolves, so whoever waits for the task finds the connector in
        // place.
        ViewsBridge::Instance().SetConnector(this);
        task.Resolve();
    }
    void CoreItemDestroy() override {}

    void ShowView(ViewEnum view, std::shared_ptr<BaseViewData> data) override {
        ViewManager::Instance().AddView(GetViewId(view), VelmoraBaseViewData{std::move(data)});
    }
};

}  // namespace

std::unique_ptr<ICoreItem> MakeViewsBridgeConnector() {
    return std::make_unique<VelmoraViewsBridgeConnector>();
}

}  // namespace Velmora
