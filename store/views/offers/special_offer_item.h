#pragma once

#include <optional>

#include "engine/maths/vector.h"
#include "store/views/offers/offer_item.h"

namespace Velmora {

class ParticleSystem;
class Template;

// The large card of a special offer, in the list or as an interstitial.
class GameStoreSpecialOfferItem : public LimitedOfferItem {
public:
    bool Init(Offer offer, PlayerShopData* playerShopData, bool buildCustomLayout, DateTime serverTime,
              std::function<void()> onReady = {}) override;

    // For an interstitial, which has no counters to lock.
    std::function<void()> onPurchaseButtonTapped;
    std::function<void()> onInsufficientFunds;
    std::function<void()> onRewardsCollected;  // also after a failure

    static void Describe(Description& item);

private:
    void Buy() override;
    void ShowStock(bool isNew, int purchasesLeft) override;
    void ShowRewards();
    void ShowTexts();
    void ShowEffects();

    Ref<SceneObject> lightTransform, bonusValueTagTransform, smallRewardsTransform;
    AssetReference<Template> smallRewardAsset;
    Ref<LocalizedText> titleLabel, availableAmountLabel, availableTitleLabel;
    Ref<SceneObject> newLabel;
    Ref<Image> borderPulseImage;
    Ref<ParticleSystem> sparklesParticles;

    // As the template has them, before any custom layout.
    std::optional<Vector2> defaultOfferSize;
    Vector3 defaultSparkleShape{0, 0, 0};
};

}  // namespace Velmora
