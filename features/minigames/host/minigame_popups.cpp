/*
 * Handles the questions that follow a minigame's result. Both buttons and the back button lead to
 * Answer, which lets one answer through and leaves a yes to the derived popup. For more time, that
 * yes first asks the wallet and then waits for the transaction, so play is extended only after
 * payment. When there are too few gems or the payment fails, the shop is offered instead.
 */
#include "features/minigames/host/minigame_popups.h"

#include "core/analytics/analytics_message.h"
#include "core/loading/loading_messages.h"
#include "core/time/action_cooldown.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/host/minigame_analytics.h"
#include "messages/currency.h"
#include "messages/player.h"
#include "messages/shop_timers.h"
#include "screens/currency/get_more_currency_widget.h"
#include "services/audio/audio_service.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/price_look.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void MinigamePopupView::SetupCommunicatorCallback() {
    // An unloading game takes its popup with it, without an answer or a report.
    On<GameLoadingUnloadMinigameNotice>([this] {
        if (IsOpen()) Close();
    });
}

void MinigamePopupView::OnCreated() {
    yesButton->clicked.Add(this, [this] { Answer(true); });
    noButton->clicked.Add(this, [this] { Answer(false); });
    if (!onPopupOpened.empty()) AudioService::Post(onPopupOpened);
}

void MinigamePopupView::Answer(bool isYes) {
    // Later presses are dropped, so a double tap cannot pay twice or leave the game twice.
    if (std::exchange(isAnswered, true)) return;
    AudioService::Post(isYes ? onYesPressed : onNoPressed);
    // A yes does not close the popup here, because the derived class may still have to wait for a
    // payment.
    if (isYes) return OnYesPressed();
    Report(false);
    MinigameFacade::GetInstance().ExitMinigame();
    Close();
}

void MinigamePopupView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button does nothing here.
    if (!isTutorialRunning) Answer(false);
}

void MinigamePopupView::Report(bool isAccepted, int gemsSpent) const {
    AnalyticsMessage::Send(std::make_shared<AnalyticsMiniGamePopupClosed>(popupName, isAccepted,
                                                                          minigameId.RawValue(), gemsSpent));
}

void MinigamePopupView::Describe(Description& popup) {
    using Self = MinigamePopupView;
    popup.Add<&Self::yesButton, &Self::noButton, &Self::onPopupOpened, &Self::onYesPressed,
              &Self::onNoPressed>();
}

// --- play again ---

void PlayAgainPopupView::OnYesPressed() {
    Report(true);
    MinigameFacade::GetInstance().RequestPlayAgain();
    Close();
}

// --- out of time ---

void MinigameOutOfTimePopupView::SetupCommunicatorCallback() {
    // Without the base call this popup would stay open when the game is unloaded.
    MinigamePopupView::SetupCommunicatorCallback();
    On(&MinigameOutOfTimePopupView::OnPlayerProxy);
    On(&MinigameOutOfTimePopupView::OnPaid);
    On<UpdateCurrencyHud>([this] {
        // The update may arrive before the wallet does, and Gems needs the player.
        if (player) hardCurrency.TweenNumber(Gems());
    });
}

void MinigameOutOfTimePopupView::OnCreated() {
    MinigamePopupView::OnCreated();
    yesButton->SetInteractable(false);  // until there is a wallet to ask
    hardCurrencyText->Object().SetActive(false);
    getMoreHardCurrency->InitOnClick(std::make_shared<MultiActionCooldown>());
    hardCurrency.onValueUpdated.Add(
        this, [this](std::uint64_t gems) { hardCurrencyText->SetNumber(static_cast<std::int64_t>(gems)); });
}

void MinigameOutOfTimePopupView::SetViewData(const OutOfTimeViewData& data) {
    minigameId = data.minigameID;
    // A negative cost counts as zero; converted directly, it would become a huge unsigned price.
    extraTimeCost = static_cast<std::uint64_t>(std::max<std::int64_t>(data.cost, 0));
    extraTimeText->LocalizeKeyWithParameters(addMoreTimeLocString,
                                             {std::to_string(data.extraTime), std::to_string(extraTimeCost)});
    costText->SetNumber(data.cost);
    // Sent last, because the response compares the gems with extraTimeCost.
    Send(PlayerProxyRequest{});
}

std::uint64_t MinigameOutOfTimePopupView::Gems() const {
    return player->WalletLocked().GetCurrencyAmount(CurrencyType::HardCurrency);
}

void MinigameOutOfTimePopupView::OnPlayerProxy(const PlayerProxyResponse& response) {
    player = response.playerProxy;
    yesButton->SetInteractable(true);
    hardCurrencyText->Object().SetActive(true);
    hardCurrency.InitializeNumber(Gems());
    // The condition is a callback, so it reads the wallet anew when asked instead of keeping
    // today's balance.
    PriceLook::Follow(yesButton->Object(), [this] { return Gems() >= extraTimeCost; });
}

void MinigameOutOfTimePopupView::OnYesPressed() {
    // Exactly enough is enough: with a cost of 50, 50 gems go on to the withdrawal and 49 to the
    // shop.
    if (Gems() < extraTimeCost) return OfferShop();
    Send(TransactionMultipleRequest{
        .transactions = {{TransactionTypes::Withdrawal, extraTimeCost, CurrencyType::HardCurrency}}});
}

void MinigameOutOfTimePopupView::OnPaid(const TransactionResponse& response) {
    // The wallet can still refuse after the check above, so a failed withdrawal takes the same way
    // out as too few gems.
    if (response.status != TransactionStatus::Succeeded) return OfferShop();
    Report(true, static_cast<int>(extraTimeCost));
    MinigameFacade::GetInstance().ExtendPlay();
    Close();
}

// However that ends, the service opens this popup again.
void MinigameOutOfTimePopupView::OfferShop() {
    // Counts as accepted with zero gems, since the player said yes but has paid nothing.
    Report(true);
    Send(NotEnoughCurrencyPopupRequest{
        .currencyType = CurrencyType::HardCurrency,
        .missing = player->WalletLocked().MissingFor({CurrencyType::HardCurrency, extraTimeCost}),
        .origin = ShopOrigin::Minigame,
        .visitedFrom = "Minigame"});
    Close();
}

void MinigameOutOfTimePopupView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // In a tutorial the back button asks to close the app, where the base class would ignore it.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    MinigamePopupView::OnAndroidBackButtonPressed(false);
}

void MinigameOutOfTimePopupView::Describe(Description& popup) {
    using Self = MinigameOutOfTimePopupView;
    // The base fields, among them both buttons, are described only through this call.
    MinigamePopupView::Describe(popup);
    popup.Add<&Self::extraTimeText, &Self::costText, &Self::hardCurrencyText, &Self::getMoreHardCurrency,
              &Self::addMoreTimeLocString>();
}

}  // namespace Velmora
