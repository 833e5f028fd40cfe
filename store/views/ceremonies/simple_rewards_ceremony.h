/*
 * Declares the view of a timed reward celebration. Its references and timings are described
 * fields, while rewardItems and hasTappedToContinue are filled in as it runs. OnViewInitialize
 * prepares everything and starts PlayCeremony, which calls the other private steps in order and
 * ends by closing the view.
 */
#pragma once

#include "engine/routine/routine.h"
#include "store/views/ceremonies/ceremony_data.h"
#include "store/views/ceremonies/reveal_items.h"
#include "store/views/frame/view_controller.h"

namespace Velmora {

class Button;
class GameStoreCardsHomeWidget;
class GameStoreCurrencyWidget;
class GameStoreEndlessItemReward;
class Graphic;
class ParticleSystem;

// The short celebration after a purchase: the rewards appear and fly to their counters. It waits for a tap only
// when there are cards to look at.
class GameStoreSimpleRewardsCeremonyViewController
    : public ViewControllerOf<GameStoreSimpleRewardsCeremonyViewData> {
public:
    void OnViewInitialize() override;
    void OnDestroyView() override;
    void OnAndroidBackButtonPressed() override;

    static void Describe(Description& view);

private:
    void ShowCounters();
    // The predicate picks the currencies that belong in the given containers.
    void ShowRewards(const std::vector<Ref<SceneObject>>& containers, bool (*belongs)(StoreCurrencyType));
    Routine PlayCeremony();
    void Reveal();
    Routine WaitForTapOrSeconds(float seconds);
    void FlyCards();
    void FlyRewards();
    void TriggerRewards(const char* trigger);

    Ref<Graphic> backgroundImage, tapToContinueLabel;
    Ref<Button> tapToContinueButton;
    std::vector<Ref<Animator>> raysAnimators;
    Ref<SceneObject> rewardsLayoutGroup, cardsLayoutGroup;
    std::vector<Ref<SceneObject>> currencyContainers, tokenContainers;  // for one, two and three
    std::vector<Ref<ParticleSystem>> particleExplosions;
    std::vector<Ref<GameStoreCurrencyWidget>> currencyWidgets;
    Ref<GameStoreCardsHomeWidget> cardsHomeWidget;
    CeremonyCards cards;
    // Searched by currency type, and the first match is used. Cards have a pattern of their own,
    // as they are no currency.
    std::vector<RewardTweenPattern> flyPatterns;
    RewardTweenPattern cardFlyPattern;
    float backgroundVisibleAlpha = 0.9f;
    // These are seconds. PlayCeremony waits them out one after another, so a longer one delays all
    // that follows.
    float backgroundFadeDuration = 0.2f, revealRewardsDuration = 0.2f, particlesExplosionDuration = 0.75f;
    float rewardsBounceDuration = 0.25f, rewardFlyDuration = 0.45f, widgetsUpdateBuffer = 0.55f;
    float cardWidgetBounceBuffer = 0.7f, tapToContinueFadeDuration = 0.2f;

    // Money lines first, then tokens, in the order of the ShowRewards calls.
    std::vector<Ref<GameStoreEndlessItemReward>> rewardItems;
    bool hasTappedToContinue = false;
};

}  // namespace Velmora
