#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "store/database/store_enums.h"

namespace Velmora {

class Animator;
class Image;
class LocalizedText;

bool IsTokenType(StoreCurrencyType type);

// The pictures of what can be won. A template that has room for grander ones names them.
struct RewardIcons {
    // Both return false, and leave the image alone, for what has no picture.
    bool Show(Image& image, StoreCurrencyType type) const;
    bool Show(Image& image, StoreRewardType type) const;
    static void Describe(Description& icons);

    std::string cashIcon = "CoinPile";
    std::string diamondIcon = "GemPile";
};

// Lights up one reward of a full pity bar.
class GameStorePitySingleReward : public Component {
public:
    void PlayBurstAnimation();
    void SetFullBackground(bool isFull);
    static void Describe(Description& reward);

    bool isPopupReward = false;  // one of several in the bubble, which have no light

private:
    Ref<SceneObject> fullBackground;
    Ref<Animator> burstAnimation;
};

// An amount of a currency. Without an icon field its template has one fixed picture.
class GameStoreRewardValue : public Component {
public:
    void SetValue(std::uint64_t amount);
    void SetValue(StoreCurrencyType type, std::uint64_t amount);
    static void Describe(Description& value);

    Ref<GameStorePitySingleReward> gameStorePitySingleReward;

private:
    Ref<LocalizedText> valueLabel;
    Ref<Image> icon;
    RewardIcons icons;
};

// One reward of an endless offer, or of the short celebration.
class GameStoreEndlessItemReward : public Component {
public:
    void SetInfo(StoreRewardType type, std::uint64_t amount);
    void SetInfo(StoreCurrencyType type, std::uint64_t amount);
    StoreCurrencyType Currency() const { return currencyType; }
    static void Describe(Description& reward);

    Ref<Animator> animator;

private:
    StoreCurrencyType currencyType = StoreCurrencyType::Real;
    Ref<Image> image;
    Ref<LocalizedText> label;
    RewardIcons rewardIcons;
};

// Of the arrangements for one, two and three rewards it shows the one that fits, and returns its lines.
std::vector<Ref<GameStoreEndlessItemReward>> ShowRewardContainer(
    const std::vector<Ref<SceneObject>>& containers, std::size_t rewardCount);

}  // namespace Velmora
