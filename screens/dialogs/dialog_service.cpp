/*
 * Turns messages into views. Many requests are handed unchanged to the ViewManager as the view's
 * data, and their closing counterparts remove that view again. Messages that need configured texts
 * go through a DialogServiceProvider, and nothing is shown while there is no valid one. For a lack
 * of money the service also remembers the store's entity, the ceremony queue and the shop's
 * connection as other messages bring them, and chooses between a popup and a toast by them.
 */
#include "screens/dialogs/dialog_service.h"

#include "core/ids/consts_filter.h"
#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "messages/backend.h"
#include "messages/camera.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/input.h"
#include "messages/navigation.h"
#include "messages/shop_popups.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/entities/reward_kind.h"
#include "simulation/modules/access/unlockability_module.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr const char* LOC_STRING_INSUFFICENT_SOFT_CURRENCY = "ERROR_POPUP_TITLE_NOMONEY";
constexpr const char* LOC_STRING_INSUFFICENT_HARD_CURRENCY = "ERROR_POPUP_TITLE_NODIAMONDS";
constexpr const char* LOC_STRING_INSUFFICENT_CURRENCY = "ERROR_POPUP_TITLE_NOTENOUGH";

void Remove(ViewId view) {
    // The check makes it harmless to close a view that isn't open, as PlayerLoggedIn does after a
    // login without an error.
    if (ViewManager::Instance().IsViewActive(view)) ViewManager::Instance().RemoveView(view);
}

// Takes an open view away before adding it with the new data, so a second toast takes the place of
// the first instead of joining it.
void Replace(ViewId view, ViewData data) {
    Remove(view);
    ViewManager::Instance().AddView(view, std::move(data));
}

}  // namespace

// The request is the view's data.
template <class Request>
void DialogService::Opens(ViewId view) {
    // The handler outlives this call, so it keeps its own copy of the view's id.
    On<Request>([view](const Request& request) { ViewManager::Instance().AddView(view, request); });
}

template <class Request>
void DialogService::Closes(ViewId view) {
    On<Request>([view] { Remove(view); });
}

void DialogService::SetupCommunicatorCallback() {
    Opens<ConfirmationPopupRequest>(View::ConfirmationPopupView);
    Closes<CloseConfirmationPopupRequest>(View::ConfirmationPopupView);
    Opens<MinorConfirmationPopupRequest>(View::MinorConfirmationPopupView);
    Closes<CloseMinorConfirmationPopupRequest>(View::MinorConfirmationPopupView);
    Opens<DisplayMessagePopupRequest>(View::DisplayMessagePopupView);
    Opens<GetMoreCurrencyRewardPopupRequest>(View::GetMoreCurrencyRewardPopupView);
    Closes<CloseGetMoreCurrencyRewardPopupRequest>(View::GetMoreCurrencyRewardPopupView);
    Opens<PlayerProfileConfirmationPopupRequest>(View::PlayerProfileConfirmationPopup);
    Opens<ShopInfoPopupRequest>(View::ShopInfoPopupView);
    Opens<ShopDefaultBundleInfoPopupRequest>(View::ShopDefaultBundleInfoPopupView);
    Opens<ShopSingleBundleInfoPopupRequest>(View::ShopSingleBundleInfoPopupView);
    Opens<ShowPreplacedBuildingPopup>(View::LockedLandmarkPopupView);
    Opens<TriggerUserSatisfactionPopup>(View::UserSatisfactionPopupView);
    Opens<ShowPlayAgainPopupDirectMessage>(View::MinigamePlayAgainPopupView);
    Opens<ShowMinigameOutOfTimePopupDirectMessage>(View::MinigameOutOfTimePopupView);

    // Not an Opens, because this view's data is just the pack's id and not the whole request.
    On<ShowVideoAdConfirmationPopup>([](const auto& request) {
        ViewManager::Instance().AddView(View::VideoAdConfirmationPopupView, request.shopFreeTimedPackId);
    });
    On<FeatureNotImplemented>([](const auto& request) {
        ViewManager::Instance().AddView(
            View::NotImplementedDialog,
            NotImplementedDialogData{request.featureUniqueId, request.targetAvailability});
    });
    On<DirectNotification>([](const auto& toast) {
        Replace(View::NotificationDialogView,
                NotificationDialogViewData{toast.requestMessage, toast.requestSubtext});
    });
    On<CloseApplicationPopupRequest>([this] {
        if (const DialogServiceProvider* provider = GetFirstValidProvider())
            provider->ShowCloseApplicationConfirmationPopup();
    });
    On<LoginFailed>([this](const LoginFailed& failed) {
        if (const DialogServiceProvider* provider = GetFirstValidProvider())
            provider->ShowLoginFailure(failed);
    });
    Closes<PlayerLoggedIn>(View::LoginErrorDialog);  // a later attempt got through

    On(&DialogService::OnNotEnoughCurrency);
    On<GameLoadingFinishedNotice>([this] {
        Remove(View::LoginErrorDialog);  // what it had to wait for has come
        // The answer arrives in OnGameStoreFeature. Until the store's entity is known,
        // OnNotEnoughCurrency treats the shop as locked and falls back to toasts.
        Send(RequestEntities({ConstsFilter::GameStoreFeature}, TagMatchResultType::MatchExact));
        Send(GetCeremonyQueueRequest{});
    });
    On(&DialogService::OnGameStoreFeature);
    On<GetCeremonyQueueResponse>([this](const auto& response) { ceremonyQueue = response.ceremonyQueue; });
    On<DispatchShopBackendConnectionMessage>(
        [this](const auto& shop) { isShopConnected = shop.isShopConnected; });
}

void DialogService::OnGameStoreFeature(const GameEntityByIdResponse& response) {
    for (const GameEntityPtr& entity : response.content) {
        // Other entities are passed over, so an answer without the store leaves the known one in
        // place. If several match, the last one wins.
        if (ConstsFilter::GameStoreFeature.Match(entity->ContentId()).MatchExactly())
            gameStoreFeature = entity;
    }
}

// Tells the player that money is lacking, in the strongest form the moment allows: the shop's
// popup if the shop can be used, otherwise a toast.
void DialogService::OnNotEnoughCurrency(const NotEnoughCurrencyPopupRequest& request) {
    const RewardKind& lacking = RewardKindOf(request.currencyType);
    const bool isSold = lacking.type == RewardType::HardCurrency || lacking.type == RewardType::SoftCurrency;
    // Money other than coins and gems can't be bought, so the shop would be no help. The toast
    // names it by its picture, which Format puts into the sprite tag.
    if (lacking.IsMoney() && !isSold) {
        return Send(DirectNotification{
            .requestMessage = LocalizationService::GetDynamicValue(
                LOC_STRING_INSUFFICENT_CURRENCY, {Format("<sprite={0}>", lacking.picture)})});
    }
    // The null check has to come first, since the entity is missing until its answer has arrived.
    const bool isShopUnlocked =
        gameStoreFeature && gameStoreFeature->Require<UnlockabilityModule>().Satisfied();
    // All three have to hold. If gems are lacking and the store is unlocked but not connected, the
    // gems' toast appears. If all three hold while a ceremony is running, neither popup nor toast
    // is shown, and only a mini-game gets its message below.
    if (isShopUnlocked && isShopConnected && request.shopReady) {
        // Returning here skips the message at the end, which would report the popup as closed
        // while it is just opening.
        if (!ceremonyQueue || !ceremonyQueue->IsOccupied())
            return ViewManager::Instance().AddView(View::NotEnoughCurrencyPopup, request);
    } else if (request.currencyType == CurrencyType::HardCurrency) {
        DirectNotification::SendDefault(LOC_STRING_INSUFFICENT_HARD_CURRENCY);
    } else if (request.currencyType == CurrencyType::SoftCurrency) {
        DirectNotification::SendDefault(LOC_STRING_INSUFFICENT_SOFT_CURRENCY);
    }
    // A lost mini-game has no buttons, and waits for the popup's end.
    if (request.origin == ShopOrigin::Minigame) Send(NotEnoughCurrencyPopupClosedDirect{});
}

void DialogServiceProvider::Describe(Description& provider) {
    using Self = DialogServiceProvider;
    provider.Add<&Self::minVersionTitleErrorKey, &Self::minVersionMessageErrorKey,
                 &Self::minVersionButtonErrorKey, &Self::closeApplicationTitleKey,
                 &Self::closeapplicationDescriptionKey, &Self::maintenanceTitleKey, &Self::maintenanceDescKey,
                 &Self::loginTitleKey, &Self::loginDescKey>();
}

// Chooses the texts by the reason of the failure and shows them in place of an earlier login
// error, so that repeated attempts don't stack dialogs.
void DialogServiceProvider::ShowLoginFailure(const LoginFailed& failed) const {
    const auto text = [](const std::string& key, const std::vector<std::string>& items = {}) {
        return LocalizationService::GetDynamicValue(key, items);
    };
    LoginErrorData data;
    switch (failed.reason) {
        case FailureReason::LoginFailed:
            data = {.title = text(loginTitleKey), .message = text(loginDescKey)};
            break;
        case FailureReason::ServerUnavailable:
            // The expected time of return goes into the message as its one item, on a twelve-hour
            // clock: 14:05 reads 2:05 PM.
            data = {.title = text(maintenanceTitleKey),
                    .message =
                        text(maintenanceDescKey, {failed.estimatedRetryTime.ToString("M/d/yyyy h:mm tt")})};
            break;
        case FailureReason::LocalVersionBelowServerVersion:
            // The only case here that sets a button; what it does comes with the message as
            // dialogCallback.
            data = {.title = text(minVersionTitleErrorKey),
                    .message = text(minVersionMessageErrorKey),
                    .buttonText = text(minVersionButtonErrorKey),
                    .showButton = true,
                    .buttonCallback = failed.dialogCallback};
            break;
        default:
            // Throws before Replace, so an unknown reason leaves a dialog that is already open
            // untouched.
            throw ArgumentError("messageReason");
    }
    Replace(View::LoginErrorDialog, data);
}

void DialogServiceProvider::ShowCloseApplicationConfirmationPopup() const {
    if (ViewManager::Instance().IsViewActive(View::ConfirmationPopupView))
        return;  // nobody would lower the camera
    const UniqueId camera = UniqueId::Create<Tags::GameUICamera>();
    // Raised before the popup is added and lowered again by declining. A second raise for a popup
    // that is already open would have no decline of its own, hence the check above.
    Bus().Send(RaiseCameraPriority{.cameraId = camera});
    // Holds the camera's id by value and nothing of the provider, because the popup calls it long
    // after this method has returned.
    const auto decline = [camera] {
        Bus().Send(LowerCameraPriority{.cameraId = camera});
        Bus().Send(RestoreUIInputDirectMessage{});
    };
    // Accepting only raises the display's close signal; the closing itself is up to whoever
    // listens to it.
    ViewManager::Instance().AddView(
        View::ConfirmationPopupView,
        ConfirmationPopupViewData{
            .titleKey = closeApplicationTitleKey,
            .descriptionKey = closeapplicationDescriptionKey,
            .onAcceptCallback = [] { Application::Current().Get<Display>().closeRequested(); },
            .onDeclineCallback = decline});
}

}  // namespace Velmora
