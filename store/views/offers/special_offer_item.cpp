/*
 * Fills the large card of a special offer and runs its purchase. Init may run again on the same
 * widget: it drops the former art, stores the new row, lets CheckAvailability decide whether the
 * offer can still be had, and only then builds the content and waits for the art.
 * CheckAvailability calls back into ShowStock for the badge and the number left. Buy reports its
 * steps through callbacks, which may be empty, and calls Refresh so that a card that is sold out
 * or over goes.
 */
#include "store/views/offers/special_offer_item.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/effects/particle_system.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "store/shop/rewards_content.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void GameStoreSpecialOfferItem::Describe(Description& item) {
    using Self = GameStoreSpecialOfferItem;
    LimitedOfferItem::Describe(item);
    item.Add<&Self::lightTransform, &Self::bonusValueTagTransform, &Self::smallRewardsTransform,
             &Self::smallRewardAsset, &Self::titleLabel, &Self::availableAmountLabel,
             &Self::availableTitleLabel, &Self::newLabel, &Self::borderPulseImage,
             &Self::sparklesParticles>();
}

bool GameStoreSpecialOfferItem::Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout,
                                     DateTime serverTime, std::function<void()> onReady) {
    assets.Clear();
    SetOffer(offer);
    // Only the first Init surely sees the size of the template; later the rect may still have that
    // of an earlier custom layout, and the sparkles would be scaled from a wrong base.
    if (!defaultOfferSize) {
        defaultOfferSize = Object().GetRect()->Size();
        defaultSparkleShape = sparklesParticles->shapeSize;
    }
    if (!CheckAvailability(playerShopData, serverTime)) return false;
    GuardInit("special offer", *offer, [&] {
        ShowGround();
        assets.Push(InstanceScope::Load(offer->midgroundAssetID, *lightTransform));
        ShowRewards();
        ShowBonusTag(*bonusValueTagTransform);
        ShowTexts();
        Identify(*buyButtonUiUniqueID, offer->uiUniqueId);
        ShowCustomLayout(buildCustomLayout);
        // Comes after the custom layout, since it compares the card's final size with the default.
        ShowEffects();
    });
    WaitForAssets(std::move(onReady));
    return true;
}

void GameStoreSpecialOfferItem::ShowStock(bool isNew, int purchasesLeft) {
    const int limit = GameStoreItemData()->maxBuyCount;
    newLabel->SetActive(isNew);
    availableTitleLabel->Object().SetActive(limit > 0);
    availableAmountLabel->Object().SetActive(limit > 0);
    // With a limit of 3 and one purchase the text gets 2 and 3.
    if (limit > 0) availableAmountLabel->Localize({std::to_string(purchasesLeft), std::to_string(limit)});
}

void GameStoreSpecialOfferItem::ShowRewards() {
    for (const auto& content : RowsAs<GameStoreContentStaticData>(GameStoreItemData()->GetItemContent())) {
        // Cards are passed over without a word. Another reward that is no currency is only logged,
        // and the rest of the offer still appears.
        if (const auto currency = CurrencyOfReward(content->rewardType))
            ShowReward(smallRewardAsset.Key(), *smallRewardsTransform, *currency, content->GetCount());
        else if (content->rewardType != StoreRewardType::Card)
            DEV_LOG_WARNING(this, Format("Special Offer: visual not defined for reward of type {0}.",
                                         EnumName(content->rewardType)));
    }
}

void GameStoreSpecialOfferItem::ShowTexts() {
    const GameStoreStaticData& offer = *GameStoreItemData();
    if (!offer.text1LocalizationID.empty()) titleLabel->LocalizeKey(offer.text1LocalizationID);
    AddressedAssetsHelper::LoadMaterial(offer.text1Material, *titleLabel);
    LabelExtensions::SetColorGradient(*titleLabel, offer.text1Color);
    if (!offer.text2Color.empty()) {
        TintFromText(*availableAmountLabel, offer.text2Color.front());
        TintFromText(*availableTitleLabel, offer.text2Color.front());
    }
    PriceLabel::ShowMoney(*costLabel, offer);
}

void GameStoreSpecialOfferItem::ShowEffects() {
    const GameStoreStaticData& offer = *GameStoreItemData();
    borderPulseImage->Object().SetActive(offer.fxBorderPulse);
    TintFromText(*borderPulseImage, offer.fxBorderPulseColor);

    // A card stretched from 400 x 500 to 800 x 500 gives (2, 1): the sparkles cover twice the
    // width at twice the rate. Each call starts from the stored shape, so repeated calls don't add
    // up.
    const Vector2 offerSizeMultiplier = Object().GetRect()->Size() / *defaultOfferSize;
    sparklesParticles->shapeSize = defaultSparkleShape * Vector3(offerSizeMultiplier, 0);
    sparklesParticles->rateFactor = offer.fxSparkleRate * offerSizeMultiplier.x;
    sparklesParticles->Object().SetActive(offer.fxSparkle);
}

void GameStoreSpecialOfferItem::Buy() {
    // A tap that can't begin a transaction ends here, before any callback has told the owner of a
    // purchase.
    if (!BeginTransaction()) return;
    if (onPurchaseButtonTapped) onPurchaseButtonTapped();
    const auto reportCollected = [this] {
        if (onRewardsCollected) onRewardsCollected();
    };
    const auto reportFailure = [this, reportCollected](ShopFailureReason reason) {
        if (reason == ShopFailureReason::InsufficientFunds && onInsufficientFunds) onInsufficientFunds();
        Refresh();  // first, since an interstitial then puts its next offer here
        reportCollected();
    };
    Purchase(*GameStoreItemData(), {.locksCounters = !onPurchaseButtonTapped,
                                    .onBought = [this] { Refresh(); },
                                    .onRewardsReceived = reportCollected,
                                    .onFailed = reportFailure});
}

}  // namespace Velmora
