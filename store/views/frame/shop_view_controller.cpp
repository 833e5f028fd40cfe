/*
 * Handles the opening and closing that shop views have in common. A view calls BeginVisit when it
 * is set up and ReportReady when it has a page to show. The flag isOpen makes sure that a visit is
 * ended once, whether by CloseShop or by the destruction of the view. The running shop may be
 * missing, so it is looked up anew at each use.
 */
#include "store/views/frame/shop_view_controller.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/game_store.h"

namespace Velmora {

void ShopViewController::Describe(Description& shop) {
    shop.Add<&ShopViewController::closeButton>();
}

void ShopViewController::BeginVisit(const std::optional<OpenShopView>& request) {
    openShopView = request;
    isOpen = true;
    if (ShopModule* shop = GameStore::RunningShop())
        shop->visitedFrom =
            request && !request->visitedFrom.empty() ? request->visitedFrom : DEFAULT_VISITED_FROM;
    // A command from outside brings its own close request, while the button closes with the
    // default one.
    CommunicationBridge::Instance().onCloseGameStoreCommand.Add(this, &ShopViewController::CloseShop);
    closeButton->clicked.Add(this, [this] { CloseShop(); });
}

void ShopViewController::ReportReady(const std::string& page) {
    GameStore::Instance()->SetShopShown(true);
    if (ShopModule* shop = GameStore::RunningShop()) shop->SendAnalyticsFirstShopInteraction();
    ReportPageVisit(page);
}

void ShopViewController::ReportPageVisit(const std::string& page) {
    if (ShopModule* shop = GameStore::RunningShop()) shop->SendAnalyticsPageVisited(page);
}

void ShopViewController::CloseShop(const CloseShopView& request) {
    // Button, back key and command can all end up here, and only the first of them closes the
    // shop.
    if (!std::exchange(isOpen, false)) return;
    // Generic, since the opening and the closing request are different types with the same three
    // fields.
    const auto leadBack = [](const auto& visit) {
        CommunicationBridge::Instance().SendGameStoreCloseFeedback(visit.origin, visit.selectedBuilding,
                                                                   visit.selectedBuildingSceneObject);
    };
    // The request that opened the shop decides where the player is led back to. The closing one
    // counts only if there was none.
    openShopView ? leadBack(*openShopView) : leadBack(request);
    GameStore::Instance()->SetShopShown(false);
    CloseView();
    GameStore::Instance()->ReturnToPreviousShop();
}

// Like touches, which the loading view takes while a purchase runs.
void ShopViewController::OnAndroidBackButtonPressed() {
    const ShopModule* shop = GameStore::RunningShop();
    if (!shop || !shop->IsBusy()) CloseShop();
}

void ShopViewController::OnDestroyView() {
    // Without a running shop there is nobody to tell, so the flag and the update are skipped.
    if (!GameStore::RunningShop()) return;
    // The game has taken the view away without asking.
    if (std::exchange(isOpen, false)) GameStore::Instance()->SetShopShown(false);
    GameStore::Instance()->SignalStoreUpdate();
}

}  // namespace Velmora
