#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/display_message_popup_request.h"
#include "engine/base/ref.h"
#include "messages/shop_origin.h"
#include "schema/database/currency_type.h"

namespace Velmora {

class GameEntity;
class IInputBlockerProxy;
class SceneObject;

// Requests to the DialogService. Most popups get their request as view data. A request for a popup that is open
// already is dropped, and its callbacks are never called. Callbacks may come long after the request: they must
// not hold a plain pointer to anything that can go meanwhile.

// --- toasts ---

// Replaces the toast on the screen.
struct DirectNotification : DirectMessage {
    std::string requestMessage;  // translated already
    std::string requestSubtext;

    // Shows the text of a key. For the room `services` and those above it.
    static void SendDefault(const std::string& key);
};
struct NotificationDialogViewData {
    std::string notificationMessage;
    std::string notificationSubtext;
};
struct NotificationRequest : DirectMessage {  // nobody handles it
    std::string requestMessage;
    std::string requestSubtext;
};

// --- questions and messages ---

class IConfirmationPopupTarget {
public:
    virtual void ClosePopup() = 0;  // without calling a callback

protected:
    ~IConfirmationPopupTarget() = default;
};

// Learns which popup is its own, to be able to close it. The handle is empty once the popup is gone.
struct IConfirmationPopupOwner {
    virtual ~IConfirmationPopupOwner() = default;
    Ref<IConfirmationPopupTarget> popup;
};

struct ConfirmationPopupRequest : DirectMessage {
    Ref<IConfirmationPopupOwner> owner;
    std::string titleKey;
    std::string descriptionKey;
    std::vector<std::string> descriptionLocArgs;
    std::function<void()> onAcceptCallback;
    std::function<void()> onDeclineCallback;
    bool applyNumberFormatting = false;
    bool isDeletion = false;  // what can't be taken back is asked in red, by "Delete" and "Keep"
};
struct CloseConfirmationPopupRequest : DirectMessage {};
using ConfirmationPopupViewData = ConfirmationPopupRequest;

struct MinorConfirmationPopupRequest : DirectMessage {
    std::string icon = "Video";
    std::string descriptionKey;
    std::vector<std::string> descriptionLocArgs;
    std::function<void()> onAcceptCallback;
    std::function<void()> onDeclineCallback;
};
struct CloseMinorConfirmationPopupRequest : DirectMessage {};
using MinorConfirmationPopupViewData = MinorConfirmationPopupRequest;

using DisplayMessagePopupViewData = DisplayMessagePopupRequest;

enum class Milestone { FirstPlayable, VerticalSlice, PreAlpha, Alpha, Softlaunch, Hardlaunch };
struct FeatureNotImplemented : DirectMessage {
    UniqueId featureUniqueId;
    Milestone targetAvailability = Milestone::FirstPlayable;
};
struct NotImplementedDialogData {
    UniqueId featureUniqueId;
    Milestone targetMilestone = Milestone::FirstPlayable;
};

// The texts are translated already.
struct LoginErrorData {
    std::string title;
    std::string message;
    std::string buttonText;
    bool showButton = false;
    std::function<void()> buttonCallback;
};

// --- money ---

// Offers the shop, or shows a toast while there is none.
struct NotEnoughCurrencyPopupRequest : DirectMessage {
    CurrencyType::Enum currencyType = CurrencyType::Nothing;
    std::uint64_t missing = 0;  // how much of it; 0 tells no amount
    bool openedFromShop = false;
    bool reopenPreviousSelectedBuildingOnShopClose = false;
    bool shopReady = true;
    std::shared_ptr<GameEntity> selectedBuilding;
    Ref<SceneObject> selectedBuildingSceneObject;
    ShopOrigin origin = ShopOrigin::Hud;
    std::string visitedFrom;
    std::function<void(bool accepted)> onPopupActionExecuted;
};
using NotEnoughCurrencyPopupViewData = NotEnoughCurrencyPopupRequest;
struct NotEnoughCurrencyPopupClosedDirect : DirectMessage {};  // to the mini-game

struct GetMoreCurrencyRewardPopupRequest : DirectMessage {
    Ref<IInputBlockerProxy> inputBlocker;
    CurrencyType::Enum currencyType = CurrencyType::Nothing;
    std::function<void()> onAcceptCallback;
};
struct CloseGetMoreCurrencyRewardPopupRequest : DirectMessage {};
using GetMoreCurrencyRewardPopupViewData = GetMoreCurrencyRewardPopupRequest;

// Its view gets the id.
struct ShowVideoAdConfirmationPopup : DirectMessage {
    UniqueId shopFreeTimedPackId;
};

// --- of single features; the shop's are in shop_popups.h ---

struct PlayerProfileConfirmationPopupRequest : DirectMessage {
    std::string playerName;
    std::function<void()> onAcceptCallback;
};
using PlayerProfileConfirmationPopupViewData = PlayerProfileConfirmationPopupRequest;

// The player tapped a landmark that is still locked.
struct ShowPreplacedBuildingPopup : DirectMessage {
    std::shared_ptr<GameEntity> cardEntity;
    std::shared_ptr<GameEntity> propertyEntity;
};
using PreplacedBuildingPopupViewData = ShowPreplacedBuildingPopup;

struct TriggerUserSatisfactionPopup : BroadcastMessage {};

struct ShowPlayAgainPopupDirectMessage : DirectMessage {
    UniqueId minigameID;
};
using PlayAgainViewData = ShowPlayAgainPopupDirectMessage;

struct ShowMinigameOutOfTimePopupDirectMessage : DirectMessage {
    int extraTime = 0;  // seconds
    std::int64_t cost = 0;
    UniqueId minigameID;
};
using OutOfTimeViewData = ShowMinigameOutOfTimePopupDirectMessage;

}  // namespace Velmora
