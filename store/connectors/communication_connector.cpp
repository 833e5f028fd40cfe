/*
 * Carries messages both ways between the store and the rest of the game. Calls from the store
 * become messages to the game's screens, popups, missions and save; messages from the game are
 * handed to the callbacks of the store's bridge. Two states of the store's screens are also
 * remembered here, so that a tutorial request for one of them is answered whether it comes before
 * or after the state is reached. Handlers are registered in one place, and the proxy for the
 * screens' state arrives there as an answer to a request made at initialization.
 */
#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/util/safe_invoke.h"
#include "data/save/save_transaction.h"
#include "messages/backend.h"
#include "messages/city_levels.h"
#include "messages/dialogs.h"
#include "messages/local_notifications.h"
#include "messages/missions.h"
#include "messages/shop_timers.h"
#include "messages/tutorials.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "store/backend/shop_record_keeper.h"
#include "store/bridges/communication_bridge.h"
#include "store/connectors/bridge_service.h"
#include "store/connectors/conversions.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/rewards.h"

namespace Velmora {
namespace {

class CommunicationBridgeServiceProvider;
using CommunicationBridgeService = BridgeServiceOf<CommunicationBridgeServiceProvider>;
using VelmoraCommunicationBridgeConnector =
    ProviderConnector<CommunicationBridge, CommunicationBridgeServiceProvider>;

class CommunicationBridgeServiceProvider
    : public ProviderFor<CommunicationBridgeService, CommunicationBridgeServiceProvider,
                         BridgeProviderBehaviour>,
      public CommunicationBridgeConnector {
public:
    // The proxy is requested before the store hears that the provider is ready. Its answer may
    // come later, which is why the feedback methods test the proxy before they use it.
    void Initialize() override {
        Send(GetUxStateProxyRequest{});
        onProviderInitialized();
    }

    void SendGameStoreOpenFeedback() override {
        if (uxStateManagerProxy) uxStateManagerProxy->OnGameStoreOpen();
    }

    // A lost mini-game has no buttons, and waits for the player to come back.
    void SendGameStoreOpenRefusal(const OpenShopView& request) override {
        // Refusals from any other origin send nothing.
        if (request.origin == ShopOrigin::Minigame) Send(NotEnoughCurrencyPopupClosedDirect{});
    }

    void SendGameStoreCloseFeedback(ShopOrigin origin, std::shared_ptr<GameEntity> building,
                                    Ref<SceneObject> buildingObject) override {
        if (uxStateManagerProxy)
            uxStateManagerProxy->OnGameStoreClose(origin, std::move(building), buildingObject);
    }

    // From the default communicator: they must arrive even when this provider goes in the same frame.
    void OpenBackendLoadingView() override { Bus().Broadcast(Velmora::OpenBackendLoadingView{}); }
    void CloseBackendLoadingView() override { Bus().Broadcast(Velmora::CloseBackendLoadingView{}); }
    void SendUpdateCurrencyHudMessage() override { Bus().Broadcast(UpdateCurrencyHud{}); }
    void SendGameStoreConnectionStatus(bool isConnected) override {
        Bus().Broadcast(DispatchShopBackendConnectionMessage{.isShopConnected = isConnected});
    }

    void SendFreePackResting(TimeSpan timeRemaining) override {
        // The capsule machine's own countdown has these seconds, too.
        const auto more = TimeSpan::FromSeconds(GameStoreTimer::COOLDOWN_DURATION_REFRESH_HYSTERESIS);
        // Both parts are time spans, so they add up directly: if the constant were 5, a pack
        // resting for 60 seconds would be announced with 65.
        Broadcast(StoreFreePackResting{.timeRemaining = timeRemaining + more});
    }

    void SetGameStoreViewReady(bool isReady) override { Set(viewReady, isReady); }
    // Who leaves a capsule early never gets to its summary, and a lesson must not wait for that any longer.
    void SendGameStoreGachaRewardSummary(bool isReached) override {
        // Set with true answers a request that is waiting, even if the summary was never reached.
        // The next line then stores what really happened, so after a call with false a later
        // request has to wait again.
        Set(gachaRewardSummary, true);
        gachaRewardSummary.isReached = isReached;
    }

    void SendNotice(const std::string& key) override { DirectNotification::SendDefault(key); }

    // Token currencies leave early with a plain notice, so the popup request below is made only
    // for the other currencies.
    void SendInsufficientFundsMessage(const InsufficientFundsNotice& notice) override {
        // The popup about missing money offers to buy some, and tickets aren't for sale by themselves.
        if (IsTokenType(notice.currencyType)) {
            return Send(DirectNotification{
                .requestMessage = LocalizationService::GetDynamicValue("GAMESTORE_NO_TICKETS"),
                .requestSubtext = LocalizationService::GetDynamicValue("GAMESTORE_NO_TICKETS_HINT")});
        }
        // The popup knows the game's currencies, not the store's, hence the conversion. The rest
        // of the notice is passed on unchanged, including the action to run from the popup.
        Send(NotEnoughCurrencyPopupRequest{.currencyType = GetLegacyCurrencyType(notice.currencyType),
                                           .missing = notice.missing,
                                           .openedFromShop = notice.openedFromShop,
                                           .shopReady = notice.shopReady,
                                           .visitedFrom = notice.visitedFrom,
                                           .onPopupActionExecuted = notice.onPopupActionExecuted});
    }

    void SendMinorConfirmationMessage(const MinorConfirmationPopupRequest& popup) override { Send(popup); }

    // The caller gets an answer even if the response has no missions: done then receives an empty
    // list. It is copied into the handler because the response may come after this method has
    // returned.
    void GetAllNarrativeMissionsCompleted(OnMissionIds done) override {
        Ask(GetNarrativeMissionsRequest{}, false, [done](const GetMissionsResponse& response) {
            std::vector<UniqueId> ids;
            if (response.missions) {
                for (const auto& mission : (*response.missions)[MissionStatus::Completed])
                    ids.push_back(mission->ContentId());
            }
            SafeInvoke(done, ids);
        });
    }

    // The callback runs only after a successful commit; a failed one is not reported to the
    // caller. It is called directly, so it has to hold a function.
    void SaveGame(std::function<void()> saved) override {
        // The transaction must be open before the commit is asked for, so this message is sent
        // synchronously. Both messages name this provider, which ties the commit to the
        // transaction it began.
        Send(Synchronous(BeginSaveTransaction{.owner = this}));
        Ask(CommitSaveTransactionRequest(this), false, [saved = std::move(saved)](const auto& response) {
            if (response.success) saved();
        });
    }

private:
    // A state of the store's screens that a tutorial step waits for. A later step replaces an earlier one.
    template <class TRequest>
    struct TutorialWait {
        // Stays true after a request was answered, so that the next request for the same state is
        // answered at once.
        bool isReached = false;
        // The request still waiting for an answer, or null if there is none.
        std::shared_ptr<const TRequest> request;
    };

    // Records the state and answers the waiting request if there is one. Setting the state to
    // false answers nothing and leaves the request waiting.
    template <class TRequest>
    void Set(TutorialWait<TRequest>& wait, bool isReached) {
        wait.isReached = isReached;
        // The exchange empties the field before the reply goes out, so a request is answered once,
        // even if the reply leads back here. The temporary pointer keeps the request alive until
        // Reply returns.
        if (isReached && wait.request) Reply(*std::exchange(wait.request, nullptr));
    }

    // Registers the handler for one kind of wait. It holds a reference to the wait, which
    // therefore has to be a field of this provider and not a local variable.
    template <class TRequest>
    void Serve(TutorialWait<TRequest>& wait) {
        On<TRequest>([this, &wait](const TRequest& request) {
            wait.request = Keep(request);
            // Passing the state its own value changes nothing in it, but answers the new request
            // at once if the state was reached earlier.
            Set(wait, wait.isReached);
        });
    }

    // Looked up anew for each message, so the handlers below need not hold on to a bridge.
    static CommunicationBridge& Store() { return CommunicationBridge::Instance(); }

    // Most handlers only unpack a message and call the bridge's callback with its contents. Ids
    // cross over as raw values, as the store's callbacks don't take the game's id type.
    void SetupCommunicatorCallback() override {
        On<GetUxStateProxyResponse>([this](const auto& response) { uxStateManagerProxy = response.proxy; });
        On<OpenShopView>([](const auto& open) { Store().onOpenGameStoreCommand(open); });
        On<CloseShopView>([](const auto& close) { Store().onCloseGameStoreCommand(close); });
        On<GoToSpecificShopTabMessage>([](const auto& go) { Store().onGoToTabCommand(go.shopTabType); });
        On<RequestShopBackendConnectionMessage>([] { Store().onGameStoreConnectionRequest(); });
        On<AskForStoreFreePack>([] { Store().onFreePackRequest(); });
        On<CityLevelUp>(
            [](const auto& up) { Store().onCityLevelUp(up.cityUniqueId.RawValue(), up.newLevel); });
        On<UpdateDisplayedCurrency>([] { Store().onUpdateDisplayedCurrency(); });
        On<GameLoadingSaveNotice>([] { Store().onGameUnloading(); });
        // Other restarts leave the shop's record alone.
        On<GameLoadingNeedRestart>([](const auto& restart) {
            if (restart.isNukedRestart) ShopRecordKeeper::StartOverAtNextLoad();
        });
        On(&CommunicationBridgeServiceProvider::OnGameAction);
        ExpectAnswers<GetMissionsResponse>();
        ExpectAnswers<SaveDataResponse>();
        Serve(viewReady);
        Serve(gachaRewardSummary);
    }

    // An action counts as a completed mission only if one of its tags is exactly the completion
    // tag and its goal is a mission. Either one alone is ignored, such as a completion whose goal
    // is something else.
    void OnGameAction(const GameActionMessage& action) {
        const bool completes = std::ranges::any_of(action.Tags(), [](const UniqueId& tag) {
            return ConstsFilter::Complete.Match(tag).MatchExactly();
        });
        if (completes && action.Goal().Is(Tags::Mission)) Store().onMissionComplete(action.Goal().RawValue());
    }

    // Empty until the response to the request in Initialize arrives.
    Ref<IUxStateProxy> uxStateManagerProxy;
    TutorialWait<WaitForGameStoreViewReadyRequest> viewReady;
    TutorialWait<WaitForGachaRewardSummaryRequest> gachaRewardSummary;
};

}  // namespace

std::unique_ptr<ICoreItem> MakeCommunicationBridgeConnector() {
    return std::make_unique<VelmoraCommunicationBridgeConnector>();
}

}  // namespace Velmora
