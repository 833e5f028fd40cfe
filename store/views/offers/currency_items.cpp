/*
 * Draws the currency packs of the offers shop and sells them. The small item is drawn by Init as
 * paid, free, for a video or waiting. After a purchase or at the end of a wait, RefreshItem picks
 * the offer that should stand in its place and runs Init again on the same object, so the drawing
 * steps must also undo an earlier state. The tall item clears its assets, checks that the offer is
 * available and builds its rewards anew, and refreshes itself after the ceremony.
 */
#include "store/views/offers/currency_items.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "store/core/game_store.h"
#include "store/shop/cooldowns.h"
#include "store/shop/rewards_content.h"
#include "store/views/widgets/game_store_timer.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"

namespace Velmora {

// --- the small one ---

void GameStoreCurrencyItem::Describe(Description& item) {
    using Self = GameStoreCurrencyItem;
    GameStoreOfferItem::Describe(item);
    item.Add<&Self::disabledBGSprite, &Self::productInfoGroup, &Self::freeInfoGroup, &Self::watchAdInfoGroup,
             &Self::waitAdInfoGroup, &Self::featureVisualsTransform, &Self::titleLabel, &Self::valueLabel,
             &Self::freeValueLabel, &Self::adFreeValueLabel, &Self::freeClaimedLabel,
             &Self::cashValueMaterial, &Self::cashTitleMaterial, &Self::diamondValueMaterial,
             &Self::diamondTitleMaterial, &Self::cooldownAssetMaterial, &Self::freeButtonUiUniqueID,
             &Self::adButtonUiUniqueID, &Self::waitTimer, &Self::notificationIcon>();
}

// The flags are set before the drawing steps, which read them for groups, art, texts and the
// button id. The layout parameter is not used by this item.
bool GameStoreCurrencyItem::Init(Offer offer, PlayerShopData* playerShopData, bool, DateTime serverTime,
                                 std::function<void()> onReady) {
    SetOffer(offer);
    GuardInit("Currency", *offer, [&] {
        isAd = offer->NeedsAd();
        isFree = IsFreeItem(*offer);
        // A paid pack, or one drawn without player data, gets a cooldown of zero and so is not
        // shown as waiting.
        const bool canWait = playerShopData && (isAd || isFree);
        const TimeSpan cooldown =
            canWait ? RemainingCooldown(*offer, *playerShopData, serverTime) : TimeSpan();
        isInCooldown = cooldown > TimeSpan();

        productInfoGroup->SetActive(!isAd && !isFree);
        freeInfoGroup->SetActive(isFree && !isInCooldown);
        watchAdInfoGroup->SetActive(isAd && !isInCooldown);
        waitAdInfoGroup->SetActive(isInCooldown);

        if (isInCooldown) {
            // ShowGround draws the normal look in the other branch, so a pack that leaves its
            // cooldown loses the disabled sprite.
            background->SetSprite(FindSprite(disabledBGSprite));
            rays.SetRays(FXRaysType::None, {});
        } else {
            ShowGround();
        }
        ShowFeatureArt();
        ShowTitle();
        ShowValue(cooldown);
        PriceLabel::ShowMoney(*costLabel, *offer);
        // The offer's id goes to the button that belongs to its kind, since paid, free and video
        // packs have separate ones.
        Identify(*(isAd     ? adButtonUiUniqueID
                   : isFree ? freeButtonUiUniqueID
                            : buyButtonUiUniqueID),
                 offer->uiUniqueId);
        if (playerShopData) playerShopData->SetHasSeen(SHOPID_OFFERS, *offer);
    });
    WaitForAssets(std::move(onReady));
    return true;
}

void GameStoreCurrencyItem::ShowFeatureArt() {
    const std::string& art = GameStoreItemData()->featureContentAssetID;
    // The art is requested once for this object. A later Init, even with another offer, changes
    // just the material of what was loaded. An offer without art leaves the request open for a
    // later one.
    if (art.empty() || std::exchange(hasRequestedFeatureArt, true)) return GreyFeatureArt();
    assets.Push(InstanceScope::Load(art, *featureVisualsTransform, [this](SceneObject& object) {
        // The load may end after the state has changed, so the grey is applied from the flag as it
        // is then.
        loadedFeatureContentObject = &object;
        GreyFeatureArt();
    }));
}

void GameStoreCurrencyItem::GreyFeatureArt() {
    // Init can get here before the art has arrived; the load callback then does the work.
    if (!loadedFeatureContentObject) return;
    if (const auto image = loadedFeatureContentObject->GetBelow<Image>())
        image->SetMaterial(isInCooldown ? cooldownAssetMaterial : nullptr);
}

void GameStoreCurrencyItem::ShowTitle() {
    const GameStoreStaticData& offer = *GameStoreItemData();
    if (offer.text1LocalizationID.empty()) return;
    titleLabel->LocalizeKey(offer.text1LocalizationID);
    const bool isGems = offer.itemType == GameStoreItemTypeEnum::HardCurrency;
    // Soft and hard currency have text styles of their own; other types keep the one their labels
    // have.
    if (!isGems && offer.itemType != GameStoreItemTypeEnum::SoftCurrency) return;
    AddressedAssetsHelper::LoadMaterial(isGems ? diamondTitleMaterial : cashTitleMaterial, *titleLabel);
    AddressedAssetsHelper::LoadMaterial(isGems ? diamondValueMaterial : cashValueMaterial, *valueLabel);
}

void GameStoreCurrencyItem::ShowValue(TimeSpan cooldown) {
    // Hidden first, because the returns below would otherwise leave the mark of an earlier Init.
    notificationIcon->SetActive(false);
    const GameStoreStaticData& offer = *GameStoreItemData();
    const ShopContents contents = offer.GetItemContent();
    if (contents.empty()) return;
    const std::string amount = std::to_string(contents.front()->GetCount());
    // A paid pack shows the bare amount and gets no mark.
    if (!isAd && !isFree) return valueLabel->Localize({amount});

    const bool isGems = offer.itemType == GameStoreItemTypeEnum::HardCurrency;
    if (!isGems && offer.itemType != GameStoreItemTypeEnum::SoftCurrency) return;
    notificationIcon->SetActive(!isInCooldown);
    if (isInCooldown) {
        freeClaimedLabel->LocalizeKey(isGems ? "GAMESTORE_CURRENCY_AD_PACK_CLAIMED_DIAMONDS"
                                             : "GAMESTORE_CURRENCY_AD_PACK_CLAIMED_CASH");
        // The timer gets the remaining cooldown, not its full length, and its end lets RefreshItem
        // choose the next offer.
        waitTimer->Initialize(cooldown, [this] { RefreshItem(); });
    } else if (isAd) {
        adFreeValueLabel->LocalizeKeyWithParameters(
            isGems ? "GAMESTORE_CURRENCY_AD_PACK_FREE_DIAMONDS" : "GAMESTORE_CURRENCY_AD_PACK_FREE_CASH",
            {amount});
    } else {
        freeValueLabel->LocalizeKeyWithParameters(
            isGems ? "GAMESTORE_CURRENCY_PACK_FREE_DIAMONDS" : "GAMESTORE_CURRENCY_PACK_FREE_CASH", {amount});
    }
}

void GameStoreCurrencyItem::Buy() {
    if (!BeginTransaction()) return;
    // The mark goes away while the purchase runs. A failure brings it back if it was there before;
    // a success redraws the whole item.
    const bool wasMarked = notificationIcon->IsActiveSelf();
    notificationIcon->SetActive(false);
    Purchase(*GameStoreItemData(), {.onBought = [this] { RefreshItem(); },
                                    .onFailed = [=, this](auto) { notificationIcon->SetActive(wasMarked); }});
}

// Moves between a free pack and the video pack that names it as master. If free pack 10 has video
// pack 11, a claim of 10 shows 11. Once 11 is watched it stays, waiting, and when its cooldown
// ends 10 returns. Paid packs do not change.
void GameStoreCurrencyItem::RefreshItem() {
    ShopModule* shop = GameStore::RunningShop();
    if (!shop || (!isFree && !isAd)) return;
    Offer next = GameStoreItemData();
    if (isFree) {
        const auto available = RowsAs<GameStoreStaticData>(shop->GetAvailableShopItem(SHOPID_OFFERS, true));
        const auto followUp = std::ranges::find_if(available, [&](const Offer& offer) {
            return offer->masterItemId == next->uid && offer->NeedsAd();
        });
        // Without an available follow-up the free pack stays and is drawn again, now with its own
        // cooldown.
        if (followUp != available.end()) next = *followUp;
    } else if (next->masterItemId != 0 && !IsInCooldown(*next)) {
        // A master id of 0 means there is none. If the master cannot be found, the video pack
        // stays.
        const ShopItemPtr master = shop->TryGetShopItem(SHOPID_OFFERS, next->masterItemId);
        if (master) next = std::static_pointer_cast<const GameStoreStaticData>(master);
    }
    // Draws with fresh player data and server time, so the cooldown is worked out again for the
    // chosen offer.
    Init(next, shop->GetPlayerShopData().get(), true, shop->GetServerTime());
}

// --- the tall one ---

void GameStoreCurrencySpecialItem::Describe(Description& item) {
    using Self = GameStoreCurrencySpecialItem;
    LimitedOfferItem::Describe(item);
    item.Add<&Self::featureVisualsTransform, &Self::singleCurrencyTransform, &Self::doubleCurrencyTransform,
             &Self::singleAsset, &Self::doubleAsset>();
}

bool GameStoreCurrencySpecialItem::Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout,
                                        DateTime serverTime, std::function<void()> onReady) {
    // Init may run again on the same object; what an earlier run loaded is dropped before
    // ShowRewards adds its own.
    assets.Clear();
    SetOffer(offer);
    // An unavailable offer ends here with false, and onReady is not handed on, so the caller must
    // go by the result.
    if (!CheckAvailability(playerShopData, serverTime)) return false;
    GuardInit("special currency", *offer, [&] {
        ShowGround();
        ShowBonusTag(*featureVisualsTransform);
        ShowRewards();
        PriceLabel::ShowMoney(*costLabel, *offer);
        Identify(*buyButtonUiUniqueID, offer->uiUniqueId);
        ShowCustomLayout(buildCustomLayout);
    });
    WaitForAssets(std::move(onReady));
    return true;
}

void GameStoreCurrencySpecialItem::ShowRewards() {
    const auto contents = RowsAs<GameStoreContentStaticData>(GameStoreItemData()->GetItemContent());
    // Counts all contents, including those without a visual. Two use the double layout; one, or
    // more than two, use the single one.
    const bool isDouble = contents.size() == 2;
    for (const auto& content : contents) {
        // A reward that is no currency is logged and left out, and the others are still shown.
        if (const auto currency = CurrencyOfReward(content->rewardType)) {
            ShowReward((isDouble ? doubleAsset : singleAsset).Key(),
                       *(isDouble ? doubleCurrencyTransform : singleCurrencyTransform), *currency,
                       content->GetCount());
        } else {
            DebugTools::LogError("Currency special pack: visual not defined for reward of type {0}.",
                                 EnumName(content->rewardType));
        }
    }
}

void GameStoreCurrencySpecialItem::Buy() {
    // Refreshes when the ceremony has closed, not at the purchase as the small pack does, so the
    // item keeps its look until then.
    if (BeginTransaction()) Purchase(*GameStoreItemData(), {.onCeremonyClosed = [this] { Refresh(); }});
}

}  // namespace Velmora
