/*
 * Gives the store's offer widgets what they share: a stored row, common art, and the rule by which
 * a limited offer is shown or leaves. SetOffer comes first, since the other methods read the row
 * it stores. They push their art to one batch, which WaitForAssets starts at the end. The timer
 * set by CheckAvailability calls Refresh, which checks again and tells the parent list how much
 * width a vanished widget frees.
 */
#include "store/views/offers/offer_item.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "store/core/game_store.h"
#include "store/views/assets/custom_ui.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/rewards.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void GameStoreOfferItem::Describe(Description& item) {
    using Self = GameStoreOfferItem;
    item.Add<&Self::background, &Self::rays, &Self::costLabel, &Self::buyButtonUiUniqueID>();
    item.AddOptional<&Self::loadingSprite>();
    item.AddOperation<&Self::OnBuyPressed>();
}

void GameStoreOfferItem::SetOffer(Offer offer) {
    gameStoreItemData = std::move(offer);
    Object().SetName(gameStoreItemData->name);
}

void GameStoreOfferItem::ShowGround() {
    assets.Push(AddressedAssetsHelper::LoadSprite(gameStoreItemData->containerAssetID, *background));
    rays.SetRays(gameStoreItemData->fxRays, gameStoreItemData->fxRaysColor);
}

void GameStoreOfferItem::WaitForAssets(std::function<void()> onReady) {
    if (loadingSprite) loadingSprite->SetActive(!assets.IsReady());
    // A widget can be filled a second time, so the handler of the former offer goes first; the new
    // one is added before Start, so that an early completion isn't missed.
    assets.completed.Clear();
    assets.completed.Add(this, [this, onReady] {
        if (loadingSprite) loadingSprite->SetActive(false);
        if (onReady) onReady();
    });
    assets.Start();
}

void LimitedOfferItem::Describe(Description& item) {
    using Self = LimitedOfferItem;
    GameStoreOfferItem::Describe(item);
    item.Add<&Self::timer, &Self::customUI>();
}

bool LimitedOfferItem::CheckAvailability(PlayerShopData* playerShopData, DateTime serverTime) {
    const GameStoreStaticData& offer = *GameStoreItemData();
    const ShopRequirementPtr window = playerShopData ? offer.TryGetDurationRequirement() : nullptr;
    const bool isRunning = TimerHelper::InitializeTimer(*timer, window, serverTime, [this] { Refresh(); });
    // An offer without a window, or one shown without the player's data, counts as running
    // whatever the timer returned.
    bool isAvailable = isRunning || !window;
    int purchases = 0;
    bool isNew = false;
    if (isAvailable && playerShopData) {
        const PlayerShopItemData record =
            playerShopData->GetPlayerShopItemData(SHOPID_OFFERS, offer, serverTime);
        purchases = record.CombinedCurrentPurchaseWindowCount();
        // Read before SetHasSeen, or an offer on its first showing would count as seen already.
        isNew = !record.hasSeen;
        playerShopData->SetHasSeen(SHOPID_OFFERS, offer);
        // A limit below 1 means none. With a limit of 1, one purchase gives 1 < 1, which is false,
        // so the offer is sold out.
        isAvailable = offer.maxBuyCount < 1 || purchases < offer.maxBuyCount;
    }
    // Without a limit this number is zero or negative, 0 - 3 = -3 after three purchases, so
    // ShowStock must look at the limit first.
    if (isAvailable) ShowStock(isNew, offer.maxBuyCount - purchases);
    Object().SetActive(isAvailable);
    return isAvailable;
}

void LimitedOfferItem::Refresh() {
    ShopModule* shop = GameStore::RunningShop();
    if (!shop || !Object().IsActiveSelf()) return;  // it leaves the list only once
    if (!shop->CanBeBoughtNow(SHOPID_OFFERS, *GameStoreItemData()))
        Object().SetActive(false);
    else
        CheckAvailability(shop->GetPlayerShopData().get(), shop->GetServerTime());
    if (!Object().IsActiveSelf() && refreshParentLayout) refreshParentLayout(Object().GetRect()->Width());
}

void LimitedOfferItem::ShowBonusTag(SceneObject& parent) {
    // The callback holds its own copy of the bonus and needs neither this widget nor its row when
    // the tag arrives.
    assets.Push(InstanceScope::Load<GameStoreBonusTag>(
        GameStoreItemData()->featureContentAssetID, parent,
        [bonus = GameStoreItemData()->bonusValue](GameStoreBonusTag& tag) {
            tag.SetMultiplierBonus(bonus);
        }));
}

void LimitedOfferItem::ShowReward(const std::string& asset, SceneObject& parent, StoreCurrencyType type,
                                  std::uint64_t amount) {
    assets.Push(InstanceScope::Load<GameStoreRewardValue>(
        asset, parent, [=](GameStoreRewardValue& value) { value.SetValue(type, amount); }));
}

void LimitedOfferItem::ShowCustomLayout(bool isWanted) {
    customUI->Clear();  // one widget shows several interstitials
    if (isWanted) customUI->LoadFromJSON(GameStoreItemData()->customUI);
}

}  // namespace Velmora
