#pragma once

#include <memory>
#include <span>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/ui/image.h"
#include "screens/cards/blueprint_pool.h"
#include "ui/text/localized_text.h"

namespace Velmora {

class GameEntity;
class PropertyCard;
struct Reward;

// What one level of a city gives, and whether the city has reached it.
struct CityLevelReward {
    int level = 0, currentLevel = 0;
    UniqueId cityId;
    std::uint64_t hardCurrency = 0, cards = 0;
    std::shared_ptr<GameEntity> property;  // may be empty

    void SetRewards(std::span<const Reward> rewards, std::span<const std::shared_ptr<GameEntity>> properties);
};

struct CityLevelColorElement {
    UniqueId cityId;
    Color color;

    static void Describe(Description& element);
};

// The picture of one level on the track.
class CityLevelRewardComponent : public Component, public IPoolable {
public:
    void Initialize(const CityLevelReward& reward);
    void Recycle();

    void Init(AbstractPool& pool) override;
    static void Describe(Description& card);

private:
    void ConfigureCity(const UniqueId& cityId);
    void ConfigurePropertyCard(const std::shared_ptr<GameEntity>& property);

    Ref<LocalizedText> cityLevelText, hardCurrencyAmountText, cardsUnlockedAmountText;
    Ref<Image> cityLevelStroke;
    std::vector<CityLevelColorElement> colorElementList;
    Ref<PropertyCard> propertyCard;
    Ref<SceneObject> reachNextCityLevelToUnlock, propertyCardCheckmark, noPropertyPicture;
    Ref<SceneObject> hardCurrencyComponent, hardCurrencyCheckmark, cardsUnlockedComponent,
        cardsUnlockedCheckmark;
    std::vector<Ref<UiRect>> imagesToGreyscale;

    Ref<AbstractPool> owner;
};

class CityLevelRewardComponentPool
    : public SingletonBlueprintPool<CityLevelRewardComponent, CityLevelRewardComponentPool> {};

// Keeps a level's place on the track. It has a picture only while it is in view.
class CityLevelRewardSlot : public Component {
public:
    CityLevelReward reward;

    void ShowRewardComponent();
    void HideRewardComponent();

private:
    Ref<CityLevelRewardComponent> cityLevelRewardComponent;
};

struct CityBannerElement {
    UniqueId cityId;
    Sprite cityBanner;

    static void Describe(Description& element);
};

// Another city, at the level of this one that opens it.
class CityLevelCityBanner : public Component {
public:
    void ConfigureCity(const UniqueId& cityId);
    void SetAsLocked(int level);
    void SetAsUnlocked() { ShowLock(false); }
    static void Describe(Description& banner);

private:
    void ShowLock(bool isLocked);

    Ref<SceneObject> lockComponent, unlockComponent;
    Ref<LocalizedText> levelUnlockText;
    Ref<Image> cityBanner;
    std::vector<CityBannerElement> cityBanners;
};

}  // namespace Velmora
