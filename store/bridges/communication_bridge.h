#pragma once

#include "core/ids/unique_id.h"
#include "engine/base/date_time.h"
#include "messages/navigation.h"
#include "store/bridges/bridge.h"
#include "store/database/store_enums.h"

namespace Velmora {

struct MinorConfirmationPopupRequest;

struct InsufficientFundsNotice {
    StoreCurrencyType currencyType = StoreCurrencyType::Real;
    std::uint64_t missing = 0;
    std::string visitedFrom;
    bool shopReady = false;
    bool openedFromShop = false;
    std::function<void(bool accepted)> onPopupActionExecuted;  // may be empty
};

using OnMissionIds = std::function<void(const std::vector<UniqueId>&)>;

class CommunicationBridgeConnector : public BridgeConnector {
public:
    virtual void SendGameStoreOpenFeedback() = 0;
    virtual void SendGameStoreOpenRefusal(const OpenShopView& request) = 0;
    virtual void SendGameStoreCloseFeedback(ShopOrigin origin, std::shared_ptr<GameEntity> building,
                                            Ref<SceneObject> buildingObject) = 0;
    virtual void OpenBackendLoadingView() = 0;
    virtual void CloseBackendLoadingView() = 0;
    virtual void SetGameStoreViewReady(bool isReady) = 0;
    virtual void SendGameStoreGachaRewardSummary(bool isReached) = 0;
    virtual void SendUpdateCurrencyHudMessage() = 0;
    virtual void SendInsufficientFundsMessage(const InsufficientFundsNotice& notice) = 0;
    virtual void SendNotice(const std::string& key) = 0;
    virtual void SendMinorConfirmationMessage(const MinorConfirmationPopupRequest& popup) = 0;
    virtual void SendGameStoreConnectionStatus(bool isConnected) = 0;
    virtual void SendFreePackResting(TimeSpan timeRemaining) = 0;
    virtual void SaveGame(std::function<void()> saved) = 0;
    virtual void GetAllNarrativeMissionsCompleted(OnMissionIds done) = 0;
};

// Commands, events and popups: all that passes between store and game apart from money, goods and figures.
class CommunicationBridge : public Bridge<CommunicationBridge, CommunicationBridgeConnector> {
public:
    // --- from the game ---
    Event<const OpenShopView&> onOpenGameStoreCommand;
    Event<const CloseShopView&> onCloseGameStoreCommand;
    Event<GameStoreTabTypeEnum> onGoToTabCommand;  // for a shop that is open already
    Event<> onGameStoreConnectionRequest;
    Event<> onFreePackRequest;
    Event<const std::string&> onMissionComplete;
    Event<const std::string&, int> onCityLevelUp;
    Event<> onUpdateDisplayedCurrency;
    Event<> onGameUnloading;  // for another city or a restart: the last save is about to be made

    // --- to the game ---
    void SendGameStoreOpenFeedback();
    void SendGameStoreOpenRefusal(const OpenShopView& request);  // whoever asked needn't wait any longer
    // The game goes back to where the store was opened from.
    void SendGameStoreCloseFeedback(ShopOrigin origin, std::shared_ptr<GameEntity> building = {},
                                    Ref<SceneObject> buildingObject = {});
    void OpenBackendLoadingView();
    void CloseBackendLoadingView();
    // Tutorials wait for these two.
    void SetGameStoreViewReady(bool isReady);
    void SendGameStoreGachaRewardSummary(bool isReached);
    void SendUpdateCurrencyHudMessage();
    void SendInsufficientFundsMessage(const InsufficientFundsNotice& notice);
    void SendNotice(const std::string& key);  // a line of text that goes by itself
    // A question about money.
    void SendMinorConfirmationMessage(std::string descriptionKey, std::function<void()> onAccept,
                                      std::function<void()> onDecline,
                                      std::vector<std::string> arguments = {}, std::string icon = "Diamonds");
    void SendGameStoreConnectionStatus(bool isConnected);
    void SendFreePackResting(TimeSpan timeRemaining);  // for the reminder on the device
    void GetAllNarrativeMissionsCompleted(OnMissionIds done);
    // With all that this frame changes in the game, in one step. When it can't be stored, nobody is called.
    void SaveGame(std::function<void()> saved);

    // By their names.
    static GameStoreTabTypeEnum ConvertItemTypeToTabType(GameStoreItemTypeEnum type);
    static GameStoreItemTypeEnum ConvertTabTypeToItemType(GameStoreTabTypeEnum tab);
};

}  // namespace Velmora
