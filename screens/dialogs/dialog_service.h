/*
 * Declares the service that listens for dialog requests and the provider it works with. The
 * service ties a request type to a view id through Opens and Closes and has separate handlers for
 * missing currency and for the game store entity. The provider builds the login failure and quit
 * dialogs from localization keys it holds itself.
 */
#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "messages/ceremonies.h"
#include "ui/views/view_ids.h"

namespace Velmora {

// Declared ahead because DialogService names its provider as a template argument before the
// provider is defined.
class DialogServiceProvider;
class GameEntity;
struct GameEntityByIdResponse;
struct LoginFailed;
struct NotEnoughCurrencyPopupRequest;

// Turns the requests of messages/dialogs.h into popups, so that no feature opens one itself.
class DialogService : public ServiceCommunicatorBehaviour<DialogService, DialogServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    // Request appears in no parameter, so a call has to name it, as in Opens<SomeRequest>(view).
    template <class Request>
    void Opens(ViewId view);
    template <class Request>
    void Closes(ViewId view);

    void OnNotEnoughCurrency(const NotEnoughCurrencyPopupRequest& request);
    void OnGameStoreFeature(const GameEntityByIdResponse& response);

    std::shared_ptr<GameEntity> gameStoreFeature;
    Ref<ICeremonyQueue> ceremonyQueue;
    bool isShopConnected = false;
};

// Builds the dialogs whose texts no request brings along.
class DialogServiceProvider : public ProviderFor<DialogService, DialogServiceProvider> {
public:
    void ShowLoginFailure(const LoginFailed& failed) const;
    void ShowCloseApplicationConfirmationPopup() const;

    int Priority() const override { return 0; }
    static void Describe(Description& provider);

private:
    std::string minVersionTitleErrorKey = "POPUP_MINVERSION_TITLE";
    std::string minVersionMessageErrorKey = "POPUP_MINVERSION_MESSAGE";
    std::string minVersionButtonErrorKey = "POPUP_MINVERSION_GETLATEST";
    // WayToStay in register_components.cpp compares a popup's title key with this exact spelling,
    // so the two must change together.
    std::string closeApplicationTitleKey = "QUIT_POPOUP_TITLE";
    std::string closeapplicationDescriptionKey = "QUIT_POPOUP_TEXT";
    std::string maintenanceTitleKey = "MAINTENANCE_TITLE";
    std::string maintenanceDescKey = "MAINTENANCE_DESC";
    std::string loginTitleKey = "ERROR_LOGINFAILED_TITLE";
    std::string loginDescKey = "ERROR_LOGINFAILED_TEXT";
};

}  // namespace Velmora
