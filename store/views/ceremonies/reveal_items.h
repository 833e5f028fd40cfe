#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "store/database/store_enums.h"

namespace Velmora {

class Animator;
class CanvasGroup;
class CardPackOpeningFinalReward;
class GameStoreRewardValue;
class GSCardsHomeWidgetPopupEventServiceProvider;
class Template;
struct RewardsContent;

enum class GameStoreCardPackRewardType { Card, Cash, Diamond };

// The tracks of Store/Ceremonies/Reveal.timeline.yaml, in its order.
enum class RevealTimelineTrack {
    Undefined = -1,
    ActivateDisappearing,
    ActivateRevealing,
    DisappearItem,
    RevealDiamondSmall,
    RevealDiamondMedium,
    RevealCashSmall,
    RevealCashMedium,
    RevealCashLarge,
    RevealCard1Star,
    RevealCard2Stars,
    RevealCard3Stars,
    RevealCard4Stars,
    RevealCard5Stars
};

// One thing out of a capsule: a card, or an amount of money.
class GameStoreCardPackOpeningRevealedItem : public Component {
public:
    void SetupFinalReveal(SceneObject& lineup);
    void PlayCardFlightAnimation(float delay);
    void PlayCardSimpleReveal();
    void PlayCardSimpleBounceAnimation();

    static void Describe(Description& item);

    GameStoreCardPackRewardType rewardType = GameStoreCardPackRewardType::Card;
    RevealTimelineTrack timelineTrackBinding = RevealTimelineTrack::Undefined;
    Ref<GameStoreRewardValue> rewardValue;
    Ref<CardPackOpeningFinalReward> rewardCard;

private:
    Ref<Animator> animator;
};
using RevealedItems = std::vector<Ref<GameStoreCardPackOpeningRevealedItem>>;

// An amount of money below the row of cards.
class GameStoreCardPackFinalRevealCurrencyItem : public Component {
public:
    void Initialize();
    void PlayFlyIn(float delay);
    void CompleteFlyIn();
    void PlayFlyAway();

    static void Describe(Description& item);

    Ref<GameStoreRewardValue> rewardValue;

private:
    Ref<Animator> animator;
    Ref<CanvasGroup> canvasGroup;
    Tween flyInDelay;
};

// Where a reward flies, and on which curve.
struct RewardTweenPattern {
    void InsertInto(const Sequence& sequence, float delay, SceneObject& object) const;
    static void Describe(Description& pattern);

    StoreCurrencyType currencyType = StoreCurrencyType::Real;  // where there is one for each
    Ref<SceneObject> targetTransform;
    float duration = 0.45f;
    Curve moveXCurve = Curve::EaseInOut(0, 0, 1, 1);
    Curve moveYCurve = Curve({{0, 0, 0, -0.6f}, {1, 1, 2.6f, 0}});  // takes a swing first
};

// The cards of a ceremony, as a field of its view.
class CeremonyCards {
public:
    // Asks the game for the cards and makes a hidden item of each, rarest last. "done" comes once while the parent
    // lives: without the cards when the game doesn't answer.
    void Build(const RewardsContent& rewards, SceneObject& parent, std::function<void()> done);
    const RevealedItems& Items() const { return items; }
    void ShowIncrementCardTotal() const;

    static void Describe(Description& cards);

private:
    Ref<GSCardsHomeWidgetPopupEventServiceProvider> popupProvider;
    std::vector<std::shared_ptr<Template>> blueprints;  // by stars
    RevealedItems items;
};

// Shrinks a row that would be wider than the narrowest screen.
void FitRowOnScreen(SceneObject& row);

}  // namespace Velmora
