/*
 * Forwards the store's commands, notices and popups to the connector, and converts between item
 * types and tabs by their names. Each send checks for the connector on its own and is dropped when
 * there is none, without a queue for later. Of the calls that take a callback, SaveGame alone
 * still calls it without a connector. The conversions are static and need no connector.
 */
#include "store/bridges/communication_bridge.h"

#include "messages/dialogs.h"

namespace Velmora {
namespace {

// Both enums must spell matching values alike: the name of value is parsed as a To, whatever the
// numbers behind the two are. To must also have a SpecialOffer, or this doesn't compile.
template <class To, class From>
To ConvertByName(From value) {
    if (const std::optional<To> converted = EnumParse<To>(EnumName(value))) return *converted;
    DebugTools::LogError("{0} {1} not implemented in {2}", TypeName<From>(), EnumName(value), TypeName<To>());
    // A value without a namesake is logged and becomes SpecialOffer, so the caller can't tell it
    // from a real SpecialOffer, and converting it back doesn't restore it.
    return To::SpecialOffer;
}

}  // namespace

void CommunicationBridge::SendGameStoreOpenFeedback() {
    if (bridgeConnector) bridgeConnector->SendGameStoreOpenFeedback();
}

void CommunicationBridge::SendFreePackResting(TimeSpan timeRemaining) {
    if (bridgeConnector) bridgeConnector->SendFreePackResting(timeRemaining);
}

void CommunicationBridge::SendGameStoreOpenRefusal(const OpenShopView& request) {
    if (bridgeConnector) bridgeConnector->SendGameStoreOpenRefusal(request);
}

void CommunicationBridge::SendGameStoreCloseFeedback(ShopOrigin origin, std::shared_ptr<GameEntity> building,
                                                     Ref<SceneObject> buildingObject) {
    if (bridgeConnector)
        bridgeConnector->SendGameStoreCloseFeedback(origin, std::move(building), buildingObject);
}

void CommunicationBridge::OpenBackendLoadingView() {
    if (bridgeConnector) bridgeConnector->OpenBackendLoadingView();
}

void CommunicationBridge::CloseBackendLoadingView() {
    if (bridgeConnector) bridgeConnector->CloseBackendLoadingView();
}

void CommunicationBridge::SetGameStoreViewReady(bool isReady) {
    if (bridgeConnector) bridgeConnector->SetGameStoreViewReady(isReady);
}

void CommunicationBridge::SendGameStoreGachaRewardSummary(bool isReached) {
    if (bridgeConnector) bridgeConnector->SendGameStoreGachaRewardSummary(isReached);
}

void CommunicationBridge::SendUpdateCurrencyHudMessage() {
    if (bridgeConnector) bridgeConnector->SendUpdateCurrencyHudMessage();
}

void CommunicationBridge::SendInsufficientFundsMessage(const InsufficientFundsNotice& notice) {
    if (bridgeConnector) bridgeConnector->SendInsufficientFundsMessage(notice);
}

void CommunicationBridge::SendNotice(const std::string& key) {
    if (bridgeConnector) bridgeConnector->SendNotice(key);
}

void CommunicationBridge::SendMinorConfirmationMessage(std::string descriptionKey,
                                                       std::function<void()> onAccept,
                                                       std::function<void()> onDecline,
                                                       std::vector<std::string> arguments, std::string icon) {
    // Without a connector neither onAccept nor onDecline is called, so the question stays open for
    // the caller.
    if (!bridgeConnector) return;
    bridgeConnector->SendMinorConfirmationMessage({.icon = std::move(icon),
                                                   .descriptionKey = std::move(descriptionKey),
                                                   .descriptionLocArgs = std::move(arguments),
                                                   .onAcceptCallback = std::move(onAccept),
                                                   .onDeclineCallback = std::move(onDecline)});
}

void CommunicationBridge::SendGameStoreConnectionStatus(bool isConnected) {
    if (bridgeConnector) bridgeConnector->SendGameStoreConnectionStatus(isConnected);
}

void CommunicationBridge::GetAllNarrativeMissionsCompleted(OnMissionIds done) {
    // Without a connector done stays uncalled; that isn't the same as an empty list of missions.
    if (bridgeConnector) bridgeConnector->GetAllNarrativeMissionsCompleted(std::move(done));
}

void CommunicationBridge::SaveGame(std::function<void()> saved) {
    // saved is called directly here, before SaveGame returns, so it must not be empty.
    if (!bridgeConnector) return saved();
    bridgeConnector->SaveGame(std::move(saved));
}

GameStoreTabTypeEnum CommunicationBridge::ConvertItemTypeToTabType(GameStoreItemTypeEnum type) {
    return ConvertByName<GameStoreTabTypeEnum>(type);
}

GameStoreItemTypeEnum CommunicationBridge::ConvertTabTypeToItemType(GameStoreTabTypeEnum tab) {
    return ConvertByName<GameStoreItemTypeEnum>(tab);
}

}  // namespace Velmora
