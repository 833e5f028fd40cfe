/*
 * Sums up what a city level gives and draws it on pictures borrowed from a pool. SetRewards fills
 * the plain data that a slot holds; ShowRewardComponent acquires a picture, hangs it under the
 * slot and has Initialize draw that data. HideRewardComponent sends the picture back through
 * Recycle, while the data stays in the slot for the next time. Pictures pass from level to level,
 * so Initialize has to set states both ways, on and off. The city banners are separate and use no
 * pool.
 */
#include "screens/inventory/city_level_rewards.h"

#include "core/ids/consts_filter.h"
#include "core/ids/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "messages/rewards.h"
#include "screens/cards/property_card.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// Adds to the sums already there, so call it once on a fresh reward. A Building reward of 3, a
// Property reward of 2 and 50 hard currency give cards 5 and hardCurrency 50. Rewards of other
// kinds add nothing.
void CityLevelReward::SetRewards(std::span<const Reward> rewards, std::span<const GameEntityPtr> properties) {
    for (const Reward& reward : rewards) {
        if (reward.id.Is(Tags::Building) || reward.id.Is(Tags::Property))
            cards += reward.value;
        else if (reward.id.Is(ConstsFilter::ResourceHardCurrency))
            hardCurrency += reward.value;
    }
    // Only the first match can supply the pictured property. If it isn't among the given
    // properties, later rewards are not tried and property stays empty.
    const auto first = std::ranges::find_if(rewards, [](const Reward& reward) {
        return reward.id.Is(Tags::Property) || reward.id.Is(Tags::Utility) || reward.id.Is(Tags::Railroad);
    });
    if (first == rewards.end()) return;
    const auto found = std::ranges::find_if(properties, [&](const GameEntityPtr& entity) {
        return entity->ContentId().Match(first->id).MatchExactly();
    });
    if (found != properties.end()) property = *found;
}

void CityLevelColorElement::Describe(Description& element) {
    using Self = CityLevelColorElement;
    element.Add<&Self::cityId, &Self::color>();
}

void CityLevelRewardComponent::Describe(Description& card) {
    using Self = CityLevelRewardComponent;
    card.Add<&Self::cityLevelText, &Self::hardCurrencyAmountText, &Self::cardsUnlockedAmountText,
             &Self::cityLevelStroke, &Self::colorElementList, &Self::propertyCard,
             &Self::reachNextCityLevelToUnlock, &Self::propertyCardCheckmark, &Self::noPropertyPicture,
             &Self::hardCurrencyComponent, &Self::hardCurrencyCheckmark, &Self::cardsUnlockedComponent,
             &Self::cardsUnlockedCheckmark, &Self::imagesToGreyscale>();
}

// Keeps the pool so that Recycle can hand the picture back, and leaves it inactive until a slot
// shows it.
void CityLevelRewardComponent::Init(AbstractPool& pool) {
    owner = &pool;
    Object().SetActive(false);
}

void CityLevelRewardComponent::Initialize(const CityLevelReward& reward) {
    // With currentLevel 4, level 4 is reached and shows checkmarks, level 5 is grey with the hint
    // to reach it next, and level 6 is grey without the hint.
    const bool isReached = reward.currentLevel >= reward.level;
    cityLevelText->SetNumber(reward.level);
    ConfigureCity(reward.cityId);
    ConfigurePropertyCard(reward.property);
    reachNextCityLevelToUnlock->SetActive(reward.level == reward.currentLevel + 1);
    for (const auto& part : imagesToGreyscale) part->SetGrey(!isReached);

    // An amount of 0 hides the whole part. Otherwise the amount and the checkmark take turns: 50
    // not yet reached shows the number, 50 reached shows only the checkmark.
    const auto showPart = [&](SceneObject& part, LocalizedText& text, SceneObject& checkmark,
                              std::uint64_t amount) {
        part.SetActive(amount != 0);
        text.Localize({std::to_string(amount)});
        text.Object().SetActive(!isReached);
        checkmark.SetActive(isReached);
    };
    showPart(*hardCurrencyComponent, *hardCurrencyAmountText, *hardCurrencyCheckmark, reward.hardCurrency);
    showPart(*cardsUnlockedComponent, *cardsUnlockedAmountText, *cardsUnlockedCheckmark, reward.cards);
}

void CityLevelRewardComponent::ConfigureCity(const UniqueId& cityId) {
    const auto city = std::ranges::find(colorElementList, cityId, &CityLevelColorElement::cityId);
    if (city == colorElementList.end())
        return DebugTools::LogError("[CityLevelRewardComponent] - Color does not exist for city {0}",
                                    cityId.RawValue());
    // Takes the city's colour but keeps the stroke's own alpha. A city missing from the list is
    // logged above and leaves the stroke unchanged.
    cityLevelStroke->SetColor(city->color.WithAlpha(cityLevelStroke->GetColor().a));
}

void CityLevelRewardComponent::ConfigurePropertyCard(const GameEntityPtr& property) {
    noPropertyPicture->SetActive(!property);
    propertyCard->Object().SetActive(property != nullptr);
    // The checkmark needs the card both purchased and unlocked, whether or not the level is
    // reached. The test for a property comes first because the modules can't be read from an empty
    // one.
    propertyCardCheckmark->SetActive(property && property->Require<CardModule>().Purchased() &&
                                     property->Require<UnlockabilityModule>().Satisfied());
    if (property) propertyCard->Initialize(property, CardContext::CityLevelReward);
}

void CityLevelRewardComponent::Recycle() {
    if (propertyCard->Entity()) propertyCard->Recycle();  // tutorials mustn't find it in the pool
    Object().SetActive(false);
    // Without an owner, which Init provides, the picture is only hidden.
    if (owner) owner->Recycle(*this);
}

void CityLevelRewardSlot::ShowRewardComponent() {
    // Lets callers ask again for a slot that already has its picture, without taking a second one
    // from the pool.
    if (cityLevelRewardComponent) return;
    cityLevelRewardComponent = CityLevelRewardComponentPool::Acquire();
    // When the pool gives none, the slot stays empty and the next call tries again.
    if (!cityLevelRewardComponent) return;
    SceneObject& picture = cityLevelRewardComponent->Object();
    picture.SetParent(&Object(), false);
    // A pooled picture may bring an offset from its earlier use; this puts it back in place within
    // the slot.
    picture.GetRect()->SetAnchoredPosition({0, 0});
    picture.SetActive(true);
    cityLevelRewardComponent->Initialize(reward);
}

void CityLevelRewardSlot::HideRewardComponent() {
    // The slot lets go before recycling, so a second call does nothing and a picture now free for
    // other slots is no longer reachable from here.
    if (const auto picture = std::exchange(cityLevelRewardComponent, nullptr)) picture->Recycle();
}

void CityBannerElement::Describe(Description& element) {
    using Self = CityBannerElement;
    element.Add<&Self::cityId, &Self::cityBanner>();
}

void CityLevelCityBanner::Describe(Description& banner) {
    using Self = CityLevelCityBanner;
    banner.Add<&Self::lockComponent, &Self::unlockComponent, &Self::levelUnlockText, &Self::cityBanner,
               &Self::cityBanners>();
}

// A city without an entry is logged, and the banner keeps the sprite it had.
void CityLevelCityBanner::ConfigureCity(const UniqueId& cityId) {
    const auto city = std::ranges::find(cityBanners, cityId, &CityBannerElement::cityId);
    if (city == cityBanners.end())
        return DebugTools::LogError("[CityLevelCityBanner] - city banner does not exist for city {0}",
                                    cityId.RawValue());
    cityBanner->SetSprite(city->cityBanner);
}

// The level is written only for the locked state; SetAsUnlocked leaves the text as it was and only
// swaps the two objects.
void CityLevelCityBanner::SetAsLocked(int level) {
    levelUnlockText->Localize({std::to_string(level)});
    ShowLock(true);
}

void CityLevelCityBanner::ShowLock(bool isLocked) {
    lockComponent->SetActive(isLocked);
    unlockComponent->SetActive(!isLocked);
}

}  // namespace Velmora
