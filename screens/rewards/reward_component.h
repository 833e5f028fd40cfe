#pragma once

#include <map>
#include <span>

#include "engine/scene/component.h"
#include "messages/rewards.h"
#include "simulation/entities/reward_kind.h"

namespace Velmora {

class FlyingPropVisual;
class RewardItem;
class Template;
class TokenVisualInstance;
class UiRect;
class UiVisualInstance;

// The currencies, tickets and packs among some rewards. Kinds without an amount are absent.
using RewardTotals = std::map<RewardType, std::uint64_t>;
RewardTotals SumRewards(std::span<const Reward> rewards);

// The template Interface/RewardBox.
class RewardBox : public Component {
public:
    RewardType type = RewardType::None;
    Ref<RewardItem> item;
    Ref<FlyingPropVisual> prop;
    Ref<UiVisualInstance> pack;  // each kind of pack has a picture of its own

    void Show(std::uint64_t amount);

    static void Describe(Description& box);
};

// One box for each kind of reward, with its amount: the template Interface/Rewards.
class RewardComponent : public Component {
public:
    using Anchors = std::map<RewardType, Ref<SceneObject>>;

    void Initialize(std::span<const Reward> rewards);
    Anchors GetAnimationAnchors() const;  // where flights begin; that of a currency is its flying prop
    void HideAllText();
    // Of the gems, or else the coins.
    const Ref<UiRect>& RewardImageTransform() const { return rewardImageRectTransform; }

    static void Describe(Description& panel);

private:
    RewardBox& BoxFor(RewardType type);
    void ShowCards(std::span<const Reward> rewards);

    std::vector<Ref<RewardBox>> boxes;
    std::shared_ptr<Template> furtherBox;  // for kinds that have none among them
    Ref<TokenVisualInstance> tokenVisualInstance;
    std::shared_ptr<Template> cardBox, lotBox;  // for each card of a building and of a lot
    std::vector<Ref<SceneObject>> cardBoxes;
    Ref<UiRect> rewardImageRectTransform;
};

}  // namespace Velmora
