/*
 * Fills one card shop widget with a pack's art, price or cooldown and pity bar, and carries a
 * purchase or a pity claim through to its ceremony. Init runs again on each refresh that lists the
 * pack, so it has to bear repeating, even in the middle of a transaction. Buy and ClaimPityReward
 * lock the currency counters and ask the shop. Success leads to a ceremony whose closing ends the
 * transaction, and failure goes to OnFailed. While transactionOngoing is set, Init leaves the
 * bar's count alone and the widget stays in view.
 */
#include "store/views/card_shop/card_pack_item.h"

#include "engine/animation/animator.h"
#include "engine/base/enum.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "store/core/game_store.h"
#include "store/shop/cooldowns.h"
#include "store/views/card_shop/gacha_info_view.h"
#include "store/views/card_shop/pity_bar.h"
#include "store/views/ceremonies/ceremony_data.h"
#include "store/views/widgets/currency_counters.h"
#include "store/views/widgets/decorations.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/rewards.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"

namespace Velmora {

namespace {

// All of them, or they would tell what is in a capsule before it opens.
void LockCounters() {
    CurrencyWidgetsEventSignal::Instance().lockWidgets(EnumValues<StoreCurrencyType>());
}

// Counterpart of LockCounters: both ceremonies get it as onRewardsReceived, and OnFailed calls it
// directly. A new way out of a transaction needs it as well.
void ReleaseCounters() {
    CurrencyWidgetsEventSignal::Instance().updateWidgets(EnumValues<StoreCurrencyType>());
    CurrencyWidgetsEventSignal::Instance().refreshAllWidgets();
}

}  // namespace

void GameStoreCardPackDispenser::Describe(Description& dispenser) {
    using Self = GameStoreCardPackDispenser;
    dispenser
        .Add<&Self::starRatingTransform, &Self::guaranteedLabel, &Self::animator, &Self::openingTransform>();
}

void GameStoreCardPackDispenser::Initialize(const GameStoreCardPackStaticData& pack) {
    // Without a rating the whole plate goes, so the label's material and colours needn't be
    // touched.
    guaranteedLabel->Object().Parent()->SetActive(!pack.starRatingAssetID.empty());
    if (pack.starRatingAssetID.empty()) return;
    assets.Push(InstanceScope::Load(pack.starRatingAssetID, *starRatingTransform));
    AddressedAssetsHelper::LoadMaterial(pack.text2Material, *guaranteedLabel);
    LabelExtensions::SetColorGradient(*guaranteedLabel, pack.text2Color);
}

void GameStoreCardPackItem::Describe(Description& item) {
    using Self = GameStoreCardPackItem;
    item.Add<&Self::background, &Self::raysObject, &Self::raysImage, &Self::raysBlur,
             &Self::dispenserTransform, &Self::purchaseButton, &Self::notificationIcon, &Self::pityBar,
             &Self::adCooldownTimer, &Self::freeCooldownTimer, &Self::timer, &Self::titleLabel,
             &Self::costLabel, &Self::buyButtonUiUniqueID, &Self::infoButtonUiUniqueID>();
    item.AddOperation<&Self::OnBuyPressed, &Self::OnInfoPressed>();
}

void GameStoreCardPackItem::OnCreated() {
    // The bar raises this from its claim button and, once full, from its bubble; the request to
    // the shop is made here.
    pityBar->claimPressed.Add(this, &GameStoreCardPackItem::ClaimPityReward);
}

// --- how it looks ---

void GameStoreCardPackItem::Init(Pack pack, const GameStoreCardShopViewData& shop, Callbacks shopCallbacks) {
    data = std::move(pack);
    callbacks = std::move(shopCallbacks);
    Object().SetName(data->name);
    Object().SetActive(true);
    GuardInit("Card Pack", *data, [&] {
        const PlayerShopData& records = *shop.playerShopData;
        const int pityCount =
            records.GetPlayerShopItemData(SHOPID_CARDPACK, *data, shop.serverTime).currentPityCount;
        // The total has to come before the count, since Show returns at once while the total is 0.
        pityBar->Init(*data);
        if (!transactionOngoing) pityBar->Show(pityCount);  // otherwise it moves after the ceremony

        ShowArt();
        ShowPrice(RemainingCooldown(*data, records, shop.serverTime), shop.serverTime);
        // A currency without an entry counts as no tickets, so contains is asked before at. With a
        // cost of 3, a balance of 3 lights the icon and 2 doesn't.
        const bool hasTickets =
            IsTokenType(data->currencyType) && shop.currentWallet.contains(data->currencyType) &&
            shop.currentWallet.at(data->currencyType) >= static_cast<std::uint64_t>(data->cost);
        notificationIcon->SetActive(IsFreeItem(*data) || hasTickets);
        Identify(*buyButtonUiUniqueID, data->uiUniqueId);
        Identify(*infoButtonUiUniqueID, data->infoUIUniqueId);
    });
}

// A widget that stays for the sake of a transaction or a moving bar goes with a later call, which
// ShowPacks makes on each refresh without its pack.
void GameStoreCardPackItem::Leave() {
    if (!transactionOngoing && !pityBar->IsRunning()) Object().SetActive(false);
}

void GameStoreCardPackItem::ShowArt() {
    // Only an image without a sprite asks for one, so a later pack of the same master keeps the
    // first one's container.
    if (!background->GetSprite())
        assets.Push(AddressedAssetsHelper::LoadSprite(data->containerAssetID, *background));
    raysObject->SetActive(data->fxRays == FXRaysType::Rays);
    TintFromText(*raysImage, data->fxRaysColor);
    TintFromText(*raysBlur, data->fxRaysColor);

    // The flag marks the request, not the arrival, or a refresh during loading would ask for a
    // second dispenser. It stands behind the check of the id, so a pack without a dispenser
    // doesn't use up the one request.
    if (!data->dispenserAssetID.empty() && !std::exchange(hasRequestedDispenser, true)) {
        assets.Push(InstanceScope::Load<GameStoreCardPackDispenser>(
            data->dispenserAssetID, *dispenserTransform, [this](GameStoreCardPackDispenser& dispenser) {
                // The pack is read when the dispenser arrives, so it is the one that the last Init
                // brought.
                cardPackDispenser = &dispenser;
                dispenser.Initialize(*data);
            }));
    }
    if (!data->text1LocalizationID.empty()) titleLabel->LocalizeKey(data->text1LocalizationID);
    AddressedAssetsHelper::LoadMaterial(data->text1Material, *titleLabel);
    LabelExtensions::SetColorGradient(*titleLabel, data->text1Color);
}

void GameStoreCardPackItem::ShowPrice(TimeSpan cooldown, DateTime serverTime) {
    // Only free packs and those with an ad can be in cooldown. Two hours left hide their button
    // and start the countdown, while a pack with a price ignores them and stays on sale.
    const bool isPaid = !data->NeedsAd() && !IsFreeItem(*data);
    inCooldown = !isPaid && cooldown > TimeSpan();
    purchaseButton->SetActive(!inCooldown);
    adCooldownTimer->Object().SetActive(inCooldown);
    // Unseen: once the time since the free pack is over, the list has that again.
    TimerHelper::InitializeTimer(*freeCooldownTimer,
                                 data->NeedsAd() && !inCooldown ? data->TryGetDurationRequirement() : nullptr,
                                 serverTime, callbacks.onCeremonyStart);
    TimerHelper::InitializeTimer(*timer, isPaid ? data->TryGetTimeRequirement() : nullptr, serverTime,
                                 callbacks.onCeremonyStart);

    // Despite its name this timer also serves free packs. The price label keeps its former text
    // until the cooldown is over.
    if (inCooldown) return adCooldownTimer->Initialize(cooldown, callbacks.onCeremonyStart);
    PriceLabel::ShowCardPack(*costLabel, *data);
}

// --- its buttons ---

void GameStoreCardPackItem::OnInfoPressed() {
    const ShopModule* shop = GameStore::RunningShop();
    if (!shop || transactionOngoing) return;
    const auto info = std::make_shared<GameStoreGachaInfoViewData>();
    info->item = data;
    info->serverTime = shop->GetServerTime();
    info->inCooldown = inCooldown;
    info->onBuyPressed = WhileAlive(this, [this] { OnBuyPressed(); });
    ViewsBridge::Instance().ShowView(ViewEnum::GameStoreGachaInfo, info);
}

// Tickets are good for nothing else.
bool GameStoreCardPackItem::IsHarmless() const {
    return StoreItemWidget::IsHarmless() || IsTokenType(data->currencyType);
}

void GameStoreCardPackItem::Buy() {
    // Nothing may happen before this check: when it refuses, no counter has been locked and the
    // view can still be closed.
    if (!BeginTransaction()) return;
    LockCounters();
    callbacks.onTransactionStart();
    // The ceremony's counters begin with the price paid, and the rewards still to come.
    WalletSnapshot wallet = WalletBridge::Instance().GetWalletSnapshot();
    // The balance is unsigned and must not wrap: 100 less a cost of 80 leaves 20, but 50 leaves 0.
    // The check for a positive cost keeps a negative one out of the subtraction.
    if (!data->NeedsAd() && data->cost > 0) {
        std::uint64_t& balance = wallet[data->currencyType];
        balance -= std::min<std::uint64_t>(balance, data->cost);
    }
    const auto onSuccess = [this, wallet](const PlayerShopItemData& record, RewardsPtr rewards) {
        OnBought(record.currentPityCount, std::move(rewards), wallet);
    };
    GameStore::RunningShop()->PurchaseShopItem(SHOPID_CARDPACK, data->uid, WhileAlive(this, onSuccess),
                                               WhileAlive(this, [this](ShopFailureReason) { OnFailed(); }));
}

void GameStoreCardPackItem::OnBought(int pityCount, RewardsPtr rewards, WalletSnapshot wallet) {
    GameStore::Instance()->SendAnalyticsCardPackAwarded(data->name, "capsules", rewards);
    // The price leaves its counter at once, before the ceremony. For a free pack or one with an ad
    // nothing was taken off, so the number is that of the snapshot.
    if (wallet.contains(data->currencyType))
        CurrencyWidgetsEventSignal::Instance().refreshSingleWidget(data->currencyType,
                                                                   wallet.at(data->currencyType));

    const auto ceremony = std::make_shared<GameStoreGetItemsCeremonyViewData>();
    ceremony->cardPackData = data;
    ceremony->SetRewards(rewards);
    ceremony->walletBeforeBuy = std::move(wallet);
    // The pack may have no dispenser, or it may still be loading; then the ceremony gets neither
    // animator nor transform.
    if (cardPackDispenser) {
        ceremony->dispenserAnimator = cardPackDispenser->animator;
        ceremony->dispenserOpeningTransform = cardPackDispenser->openingTransform;
    }
    ceremony->onRewardsReceived = ReleaseCounters;
    // RunForward records the new count before the flag drops. The next Init then calls Show with
    // the same count, which returns without cutting the motion short.
    ceremony->onCloseCallback = WhileAlive(this, [this, pityCount] {
        pityBar->RunForward(pityCount);
        transactionOngoing = false;
        callbacks.onTransactionDone();
    });
    // This refresh may put another pack of the same master into data, so the ceremony has been
    // given its pack beforehand.
    callbacks.onCeremonyStart();
    ViewsBridge::Instance().ShowView(ViewEnum::GameStoreGetItemsCeremony, ceremony);
}

void GameStoreCardPackItem::ClaimPityReward() {
    if (!BeginTransaction()) return;
    LockCounters();
    // Taken before the request, so the ceremony's counters start without the reward. Nothing is
    // paid here, so no price comes off.
    const auto onSuccess = [this, wallet = WalletBridge::Instance().GetWalletSnapshot()](
                               const PlayerShopItemData& record, RewardsPtr rewards) {
        const auto ceremony = std::make_shared<GameStoreSimpleRewardsCeremonyViewData>();
        ceremony->SetRewards(rewards);
        ceremony->walletBeforeBuy = wallet;
        ceremony->onRewardsReceived = ReleaseCounters;
        ceremony->onCloseCallback = WhileAlive(this, [this, pityCount = record.currentPityCount] {
            pityBar->RunBackwards(pityCount);
            transactionOngoing = false;
            callbacks.onTransactionDone();
            // Unlike after a purchase, the list is refreshed only now, when the bar is already on
            // its way back.
            callbacks.onCeremonyStart();
        });
        ViewsBridge::Instance().ShowView(ViewEnum::GameStoreSimpleRewardsCeremony, ceremony);
    };
    GameStore::RunningShop()->ClaimPityReward(SHOPID_CARDPACK, data->uid, WhileAlive(this, onSuccess),
                                              WhileAlive(this, [this](ShopFailureReason) { OnFailed(); }));
}

// Shared by purchase and claim, and undoes what they set up before asking the shop. The flag drops
// before the refresh, so that Init may show the count again and Leave may hide the widget.
void GameStoreCardPackItem::OnFailed() {
    ReleaseCounters();
    transactionOngoing = false;
    callbacks.onTransactionDone();
    callbacks.onCeremonyStart();
}

}  // namespace Velmora
