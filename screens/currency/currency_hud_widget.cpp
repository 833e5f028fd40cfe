#include "screens/currency/currency_hud_widget.h"

#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "engine/animation/animator.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/flying_props.h"
#include "messages/input_blocking.h"
#include "messages/player.h"
#include "screens/currency/get_more_currency_widget.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CurrencyHudWidget::Purse::Describe(Description& purse) {
    using Self = Purse;
    purse.Add<&Self::text, &Self::button>();
    purse.AddOptional<&Self::buttonCanvas>();
    purse.Add<&Self::getMore, &Self::anchor, &Self::plusSound, &Self::loopSound>();
}

void CurrencyHudWidget::Describe(Description& widget) {
    using Self = CurrencyHudWidget;
    widget.Add<&Self::soft, &Self::hard, &Self::shopOrigin, &Self::shopFrom, &Self::ignoreCityLoaded>();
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
    Connect(soft, GameStoreTabTypeEnum::SoftCurrency);
    Connect(hard, GameStoreTabTypeEnum::HardCurrency);
    Send(GetInputBlockerProxyRequest{});
    Send(PlayerProxyRequest{});
}

void CurrencyHudWidget::Connect(Purse& purse, GameStoreTabTypeEnum tab) {
    purse.text->Object().SetActive(false);
    // A running figure keeps all its decimals, so that it doesn't change its width at every step.
    const auto show = [&purse](bool isRunning) {
        purse.text->showAllDecimalNumbers = isRunning;
        purse.text->Localize({std::to_string(purse.counter.Value())});
    };
    purse.counter.onValueUpdated.Add(this, [this, &purse, show](std::uint64_t) {
        show(true);
        if (purse.counter.IsTweening()) PlayCountingSound(purse);
    });
    purse.counter.onTweenCompleted.Add(this, [show] { show(false); });
    purse.counter.SetNumber(0);

    multiActionCooldown->AddAction(purse.button->Object(), [this, &purse, tab] { OpenStore(purse, tab); });
    purse.button->clicked.Add(
        this, [this, &purse] { multiActionCooldown->ExecuteIfAllowed(purse.button->Object()); });
}

void CurrencyHudWidget::OnStart() {
    Send(RegisterWidgetTransform{{.type = WidgetType::SoftCurrency, .rectTransform = soft.anchor}});
    Send(RegisterWidgetTransform{{.type = WidgetType::HardCurrency, .rectTransform = hard.anchor}});
}

void CurrencyHudWidget::OnDestroyed() {
    multiActionCooldown->RemoveAllActions();
    Send(UnregisterWidgetTransform{{.type = WidgetType::SoftCurrency, .rectTransform = soft.anchor}});
    Send(UnregisterWidgetTransform{{.type = WidgetType::HardCurrency, .rectTransform = hard.anchor}});
}

void CurrencyHudWidget::OnPlayerProxy(const PlayerProxyResponse& response) {
    playerProxy = response.playerProxy;
    soft.text->Object().SetActive(true);
    hard.text->Object().SetActive(true);
    if (!playerProxy) return;
    const IReadOnlyWallet& wallet = playerProxy->WalletLocked();
    wallet.balanceUpdated.Add(this, &CurrencyHudWidget::TweenCurrencies);
    soft.counter.InitializeNumber(wallet.GetCurrencyAmount(CurrencyType::SoftCurrency));
    hard.counter.InitializeNumber(wallet.GetCurrencyAmount(CurrencyType::HardCurrency));
    TryInitializeGetMoreCurrencyWidgets();
}

void CurrencyHudWidget::TweenCurrencies() {
    TweenCurrency(CurrencyType::SoftCurrency);
    TweenCurrency(CurrencyType::HardCurrency);
    for (Purse* purse : {&soft, &hard}) purse->previousTextValue = purse->text->Text();
}

void CurrencyHudWidget::TweenCurrency(CurrencyType::Enum type, std::uint64_t extraAmount) {
    if (type != CurrencyType::SoftCurrency && type != CurrencyType::HardCurrency)
        throw ArgumentError("There is no counter for " + EnumName(type));
    if (!playerProxy) return;
    Purse& purse = type == CurrencyType::SoftCurrency ? soft : hard;
    const std::uint64_t amount = playerProxy->WalletLocked().GetCurrencyAmount(type) + extraAmount;
    const std::uint64_t shown = amount - std::min(amount, Committed(type));
    // Money that came and was hidden at once: the count towards it has only begun.
    if (purse.counter.IsTweening() && purse.counter.Value() == shown) return purse.counter.SetNumber(shown);
    purse.counter.TweenNumber(shown);
}

void CurrencyHudWidget::PlayCountingSound(Purse& purse) {
    if (!(isCityLoaded || ignoreCityLoaded) || !purse.soundCooldown.IsActionAllowed()) return;
    purse.soundCooldown.ReactivateCooldown();
    if (std::exchange(purse.previousTextValue, purse.text->Text()) != purse.text->Text())
        AudioService::Post(purse.loopSound);
}

void CurrencyHudWidget::OpenStore(const Purse& purse, GameStoreTabTypeEnum tab) {
    if (!ceremonyQueue) return DebugTools::LogError("Null Ceremony queue");
    if (ceremonyQueue->IsOccupied()) return;
    if (!isShopConnected) return DirectNotification::SendDefault(SHOP_CONNECTION_ERROR);
    Broadcast(OpenShopView{.tab = tab, .origin = shopOrigin, .visitedFrom = shopFrom});
    AudioService::Post(purse.plusSound);
    if (const auto animator = purse.button->Object().Get<Animator>()) {
        animator->SetEnabled(true);
        animator->SetTrigger(BUTTON_CLICK_TRIGGER);
    }
}

void CurrencyHudWidget::SetCeremonyQueue(Ref<ICeremonyQueue> queue) {
    ceremonyQueue = queue;
    TryInitializeGetMoreCurrencyWidgets();
}

void CurrencyHudWidget::OnGetFeatureUnlockability(bool isUnlocked) {
    isShopConnected = isUnlocked;
    for (const auto& group : {soft.buttonCanvas, hard.buttonCanvas}) {
        if (!group) continue;
        group->SetOpacity(isUnlocked ? 1 : 0);
        group->interactable = isUnlocked;
    }
    if (isUnlocked) SetGetMoreCurrencyButtonsAvailable();
}

void CurrencyHudWidget::SetGetMoreCurrencyButtonsAvailable() {
    soft.getMore->SetAvailable();
    hard.getMore->SetAvailable();
}

bool CurrencyHudWidget::TryInitializeGetMoreCurrencyWidgets() {
    if (!playerProxy || !inputBlocker || !ceremonyQueue) return false;
    if (!std::exchange(getMoreInitialized, true)) {
        hard.getMore->InitOnClick(multiActionCooldown);
        soft.getMore->InitOnClick(multiActionCooldown);
    }
    return true;
}

void CurrencyHudWidget::ShowGetMoreAndShopButtons() {
    if (isShopConnected) SetButtonsActive(true);
}

void CurrencyHudWidget::SetButtonsActive(bool active) {
    for (const Purse* purse : {&soft, &hard}) {
        purse->button->Object().SetActive(active);
        purse->getMore->Object().SetActive(active);
    }
}

}  // namespace Velmora
