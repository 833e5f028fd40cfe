/*
 * Keeps the money counters in step with the player's wallet and leads from their buttons to the
 * store. Purses are wired first, then the player and the input blocker are requested; the replies
 * fill in the counters and, together with the ceremony queue, set up the get-more widgets. Wallet
 * changes pass through TweenCurrency, which works out the figure to show and lets the purse's
 * counter run to it. The counter's events redraw the text and make the counting sound. Clicks on
 * the plus buttons go through a shared cooldown before OpenStore checks whether the store may
 * open.
 */
#include "screens/currency/currency_hud_widget.h"

#include "core/loading/loading_messages.h"
#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "engine/ui/ui_rect.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/flying_props.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "screens/currency/get_more_currency_widget.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/reward_kind.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CurrencyPurse::Describe(Description& purse) {
    using Self = CurrencyPurse;
    purse.Add<&Self::currency, &Self::text, &Self::icon>();
    // Optional for money that the store doesn't sell, which is why the code below tests each of
    // the three before use.
    purse.AddOptional<&Self::button, &Self::buttonCanvas, &Self::getMore>();
    purse.Add<&Self::plusSound, &Self::loopSound>();
}

void CurrencyHudWidget::Describe(Description& widget) {
    using Self = CurrencyHudWidget;
    widget.Add<&Self::purses, &Self::shopOrigin, &Self::shopFrom, &Self::ignoreCityLoaded>();
}

void CurrencyHudWidget::SetupCommunicatorCallback() {
    On(&CurrencyHudWidget::OnPlayerProxy);
    On<GetInputBlockerProxyResponse>([this](const GetInputBlockerProxyResponse& response) {
        inputBlocker = response.proxy;
        TryInitializeGetMoreCurrencyWidgets();
    });
    On<UpdateCurrencyHud>(&CurrencyHudWidget::TweenCurrencies);
    On<GameLoadingChangeContextNotice>([this] { isCityLoaded = false; });
    On<GameLoadingFinishedNotice>([this] { isCityLoaded = true; });
}

void CurrencyHudWidget::OnCreated() {
    // Has to come before the requests: Connect hides the text and sets the counter to 0, which
    // would wipe out a reply that arrived during Send.
    for (const auto& purse : purses) Connect(*purse);
    Send(GetInputBlockerProxyRequest{});
    Send(PlayerProxyRequest{});
}

// Throws for a kind without a purse, so ask Shows first when the kind isn't certain.
CurrencyPurse& CurrencyHudWidget::Of(CurrencyType::Enum type) const {
    for (const auto& purse : purses) {
        if (purse->currency == type) return *purse;
    }
    throw ArgumentError("There is no counter for " + EnumName(type));
}

bool CurrencyHudWidget::Shows(CurrencyType::Enum type) const {
    return std::ranges::any_of(purses, [type](const auto& purse) { return purse->currency == type; });
}

UiRect* CurrencyHudWidget::AnchorOf(CurrencyType::Enum type) const {
    return Of(type).icon->Object().GetRect();
}

void CurrencyHudWidget::Connect(CurrencyPurse& purse) {
    purse.icon->SetSprite(FindSprite(RewardKindOf(purse.currency).picture));
    // Hidden until the player's reply arrives, so that the starting 0 isn't taken for a balance.
    purse.text->Object().SetActive(false);
    // A running figure keeps all its decimals, so that it doesn't change its width at every step.
    const auto show = [&purse](bool isRunning) {
        purse.text->showAllDecimalNumbers = isRunning;
        purse.text->Localize({std::to_string(purse.counter.Value())});
    };
    // The text is redrawn before the sound is considered, because PlayCountingSound compares the
    // new text with the previous one. A value that changes without a running tween stays silent.
    purse.counter.onValueUpdated.Add(this, [this, &purse, show](std::uint64_t) {
        show(true);
        if (purse.counter.IsTweening()) PlayCountingSound(purse);
    });
    // Draws the final figure once more, now without the extra decimals.
    purse.counter.onTweenCompleted.Add(this, [show] { show(false); });
    purse.counter.SetNumber(0);

    if (!purse.button) return;
    // The action is registered under the button's object, and a click merely asks the cooldown to
    // run it. The get-more widgets receive the same cooldown.
    multiActionCooldown->AddAction(purse.button->Object(), [this, &purse] { OpenStore(purse); });
    purse.button->clicked.Add(
        this, [this, &purse] { multiActionCooldown->ExecuteIfAllowed(purse.button->Object()); });
}

void CurrencyHudWidget::OnStart() {
    // Both anchors are looked up through Of, so the widget needs a purse for soft and one for hard
    // currency; otherwise this throws.
    Send(RegisterWidgetTransform{{.type = WidgetType::SoftCurrency, .rectTransform = SoftCurrencyAnchor()}});
    Send(RegisterWidgetTransform{{.type = WidgetType::HardCurrency, .rectTransform = HardCurrencyAnchor()}});
}

void CurrencyHudWidget::OnDestroyed() {
    // The actions capture this widget, while the cooldown is a shared pointer that was also handed
    // to the get-more widgets.
    multiActionCooldown->RemoveAllActions();
    Send(
        UnregisterWidgetTransform{{.type = WidgetType::SoftCurrency, .rectTransform = SoftCurrencyAnchor()}});
    Send(
        UnregisterWidgetTransform{{.type = WidgetType::HardCurrency, .rectTransform = HardCurrencyAnchor()}});
}

void CurrencyHudWidget::OnPlayerProxy(const PlayerProxyResponse& response) {
    playerProxy = response.playerProxy;
    // The text appears even if the reply holds no player; the counters then stay as Connect left
    // them.
    for (const auto& purse : purses) purse->text->Object().SetActive(true);
    if (!playerProxy) return;
    const IReadOnlyWallet& wallet = playerProxy->WalletLocked();
    wallet.balanceUpdated.Add(this, &CurrencyHudWidget::TweenCurrencies);
    for (const auto& purse : purses)
        purse->counter.InitializeNumber(wallet.GetCurrencyAmount(purse->currency));
    TryInitializeGetMoreCurrencyWidgets();
}

void CurrencyHudWidget::TweenCurrencies() {
    for (const auto& purse : purses) {
        TweenCurrency(purse->currency);
        // Remembers the text at the start of the count, so that the first sound waits for a
        // visible change.
        purse->previousTextValue = purse->text->Text();
    }
}

void CurrencyHudWidget::TweenCurrency(CurrencyType::Enum type, std::uint64_t extraAmount) {
    CurrencyPurse& purse = Of(type);
    if (!playerProxy) return;
    const std::uint64_t amount = playerProxy->WalletLocked().GetCurrencyAmount(type) + extraAmount;
    // The amounts are unsigned, so the deduction is capped at what there is. 120 with 30 committed
    // shows 90; 50 with 80 committed shows 0 instead of wrapping round.
    const std::uint64_t shown = amount - std::min(amount, Committed(type));
    // Money that came was hidden at once. A count back would begin at what it never reached.
    TweeningULong& counter = purse.counter;
    // Catches a count upwards whose goal has dropped but still lies at or above the current value.
    // At 100 on the way to 200, a new figure of 150 is set at once, while 250 is counted to. When
    // value and target are equal the test can't hold.
    if (counter.Value() <= shown && shown < counter.Target()) return counter.SetNumber(shown);
    counter.TweenNumber(shown);
}

void CurrencyHudWidget::PlayCountingSound(CurrencyPurse& purse) {
    if (!(isCityLoaded || ignoreCityLoaded) || !purse.soundCooldown.IsActionAllowed()) return;
    // Restarted before the texts are compared, so a step that leaves the text unchanged uses up
    // the interval too.
    purse.soundCooldown.ReactivateCooldown();
    // The exchange returns the old text and stores the new one, so a sound is posted only if the
    // visible figure differs from the last one checked here.
    if (std::exchange(purse.previousTextValue, purse.text->Text()) != purse.text->Text())
        AudioService::Post(purse.loopSound);
}

void CurrencyHudWidget::OpenStore(const CurrencyPurse& purse) {
    if (!ceremonyQueue) return DebugTools::LogError("Null Ceremony queue");
    // An occupied queue ignores the click without a word, whereas a missing shop connection is
    // reported to the player.
    if (ceremonyQueue->IsOccupied()) return;
    if (!isShopConnected) return DirectNotification::SendDefault(SHOP_CONNECTION_ERROR);
    // Any kind other than hard currency opens the soft currency tab.
    const bool sellsGems = purse.currency == CurrencyType::HardCurrency;
    Broadcast(OpenShopView{
        .tab = sellsGems ? GameStoreTabTypeEnum::HardCurrency : GameStoreTabTypeEnum::SoftCurrency,
        .origin = shopOrigin,
        .visitedFrom = shopFrom});
    AudioService::Post(purse.plusSound);
    if (const auto animator = purse.button->Object().Get<Animator>()) {
        animator->SetEnabled(true);
        animator->SetTrigger(BUTTON_CLICK_TRIGGER);
    }
}

void CurrencyHudWidget::SetCeremonyQueue(Ref<ICeremonyQueue> queue) {
    // The queue may come before or after the two replies; whichever is last completes the setup.
    ceremonyQueue = queue;
    TryInitializeGetMoreCurrencyWidgets();
}

void CurrencyHudWidget::OnGetFeatureUnlockability(bool isUnlocked) {
    isShopConnected = isUnlocked;
    for (const auto& purse : purses) {
        if (!purse->buttonCanvas) continue;
        // Opacity alone would leave an invisible button that still takes touches, so all three are
        // switched together.
        purse->buttonCanvas->SetOpacity(isUnlocked ? 1 : 0);
        purse->buttonCanvas->interactable = isUnlocked;
        purse->buttonCanvas->blocksTouches = isUnlocked;
    }
    if (isUnlocked) SetGetMoreCurrencyButtonsAvailable();
}

void CurrencyHudWidget::SetGetMoreCurrencyButtonsAvailable() {
    for (const auto& purse : purses) {
        if (purse->getMore) purse->getMore->SetAvailable();
    }
}

bool CurrencyHudWidget::TryInitializeGetMoreCurrencyWidgets() {
    // Called whenever one of the three arrives, and false until all are there.
    if (!playerProxy || !inputBlocker || !ceremonyQueue) return false;
    // The flag is set as it is read, so the click handlers are added once, however often this is
    // called. Later calls still return true.
    if (!std::exchange(getMoreInitialized, true)) {
        for (const auto& purse : purses) {
            if (purse->getMore) purse->getMore->InitOnClick(multiActionCooldown);
        }
    }
    return true;
}

void CurrencyHudWidget::ShowGetMoreAndShopButtons() {
    // Hiding is unconditional, but showing needs the shop: without it the buttons keep their
    // present state.
    if (isShopConnected) SetButtonsActive(true);
}

void CurrencyHudWidget::SetButtonsActive(bool active) {
    for (const auto& purse : purses) {
        if (purse->button) purse->button->Object().SetActive(active);
        if (purse->getMore) purse->getMore->Object().SetActive(active);
    }
}

}  // namespace Velmora
