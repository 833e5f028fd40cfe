/*
 * Declares the row of day cards and the single card it is made of. The strip decides which status
 * a day has and the card shows it, so a status changes through the strip's Initialize. Taps go the
 * other way: a card's button makes the strip raise dayTapped with that card's status.
 */
#pragma once

#include "engine/scene/component.h"
#include "features/board/start_square/orvane_messages.h"

namespace Velmora {

class Button;
class CanvasGroup;
class Image;
class LocalizedText;
class UiRect;

// Foreshadowed covers the days still to come, and also the next one when today's reward is gone.
enum class OrvaneRewardStatus { Claimed, Current, Foreshadowed };

// One day of the week.
class OrvaneViewReward final : public Component {
public:
    void Initialize(const OrvaneProviderProxy& proxy, const Reward& reward, OrvaneRewardStatus status);
    void ShowReward(const OrvaneProviderProxy& proxy, const Reward& reward);
    OrvaneRewardStatus Status() const { return rewardStatus; }
    Button& GetButton() const { return *button; }
    static void Describe(Description& day);

private:
    Ref<Button> button;
    Ref<LocalizedText> dayField, amountField, statusTextField;
    Ref<Image> icon, background;
    Ref<SceneObject> claimedCheckmark, glow;
    Ref<CanvasGroup> cardCanvasGroup;
    Color softCurrencyColor, hardCurrencyColor, cardPackColor;  // of the background
    OrvaneRewardStatus rewardStatus = OrvaneRewardStatus::Foreshadowed;
};

// The seven days, and the arrow that points at today.
class OrvaneViewRewards final : public Component {
public:
    Event<OrvaneRewardStatus> dayTapped;

    void Initialize(OrvaneProviderProxy& proxy, bool isRewardClaimed);
    void AnimateArrow();
    void SetDoubleRewards(OrvaneProviderProxy& proxy);
    const UiRect& GetRewardAnchor(int dayIndex) const;

    void OnCreated() override;
    static void Describe(Description& strip);

private:
    // In the order of the week, since a day's index picks its card.
    std::vector<Ref<OrvaneViewReward>> viewRewards;
    Ref<SceneObject> arrowPointer;
    float arrowTranslationDuration = 0.5f;
    // Set by Initialize and read by AnimateArrow.
    int arrowDay = 0;
};

}  // namespace Velmora
