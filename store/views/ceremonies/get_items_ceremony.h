/*
 * Declares a ceremony view that takes two kinds of input, signals from its timelines and presses
 * by the player, and answers by starting, stopping or moving timelines. The fields named in
 * Describe come first; the run-time state follows and starts out empty. Opening the view fills
 * that state, and RevealNextItem then walks through it.
 */
#pragma once

#include <optional>

#include "store/views/assets/addressed_assets.h"
#include "store/views/ceremonies/ceremony_data.h"
#include "store/views/ceremonies/reveal_items.h"
#include "store/views/frame/view_controller.h"
#include "ui/views/awaited_signals.h"

namespace Velmora {

class Button;
class GameStoreCardsHomeWidget;
class GameStoreCurrencyWidget;
class ParticleSystem;

// A capsule drops out of its machine, opens at a tap, and gives up its things one by one; then all lie in a row, and
// fly home. Each phase is a timeline. One that waits for a tap holds its last frame, and so still counts as playing.
class GameStoreGetItemsCeremonyViewController : public ViewControllerOf<GameStoreGetItemsCeremonyViewData>,
                                                public ISignalListener {
public:
    static constexpr int THREE_STARS = 3, FIVE_STARS = 5;
    // In seconds. It keeps a hasty double tap from taking two steps.
    static constexpr double CONTINUE_TAP_COOLDOWN = 0.2;
    static constexpr float CARD_PREFLIGHT_SCALE_DURATION = 0.3f,
                           CURRENCIES_PRE_FLY_AWAY_SCALE_DURATION = 0.3f;
    // Seconds between the starts of neighbouring flights: the third card leaves 0.068 after the
    // first.
    static constexpr float FlightStagger = 0.034f;
    // Where a tap jumps to, in seconds of the timelines.
    static constexpr double REVEAL_DIAMOND_ITEM_FRAMETIME = 0.8,
                            REVEAL_CASH_OR_CARD_ITEM_FRAMETIME = 1.4333333;
    // The first is where the final reveal begins after a skip, the second where a tap moves the
    // closing timeline.
    static constexpr double FINAL_REVEAL_EXPEDITED_RESULT_FRAMETIME = 1.3333334, FADE_OUT_FRAMETIME = 1.45;

    void OnViewInitialize() override;
    void OnTransitionIn() override;
    void OnDestroyView() override;
    void OnAndroidBackButtonPressed() override;
    void OnTapToContinuePressed();
    void OnSkipAllPressed();

    std::vector<AwaitedSignal> AwaitedSignals() override;
    static void Describe(Description& view);

private:
    using Blueprints = std::vector<std::shared_ptr<Template>>;  // by rarity
    // The rewards must have been set: SetRewards leaves the pointer null if it is given something
    // other than a RewardsContent.
    const RewardsContent& Rewards() const { return *RequireViewData().rewards; }

    void LoadCapsule();
    // Returns whether the pack gave this currency. The answer is kept, as it decides later what
    // flies.
    bool AddMoney(StoreCurrencyType type, const Blueprints& blueprints,
                  GameStoreCardPackFinalRevealCurrencyItem& finalItem, ParticleSystem& explosion,
                  const std::vector<int>& particleCounts);
    void OnCardsBuilt();

    void StartCapsuleFly();
    void StartRevealContent();
    void RevealNextItem();
    void PrepareFinalCardLineup();
    void FlyInFinalCurrencyRewards(bool isExpedited);
    void FlyCardsToWidget();
    void FlyCurrenciesToWidgets();
    void CloseCeremonyView();

    Ref<Director> capsulePanelTimeline, capsuleDropTimeline, capsuleIdleTimeline, capsuleOpenTimeline,
        cardOpeningBackgroundTimeline, revealNextItemTimeline, finalRevealTimeline, closingTimeline,
        tapToContinuePulseTimeline;
    Ref<SceneObject> capsuleTransform, capsuleGlow, capsuleDarkPanel;
    Ref<Image> capsuleGlowImage;
    std::string capsuleGlow3To4StarSpriteReference, capsuleGlow5StarSpriteReference;
    Ref<ParticleSystem> diamondExplosionPFX, cashExplosionPFX, sparkleExplosionPFX;
    std::vector<Ref<ParticleSystem>> confettiExplosionPFX;
    // Entry 0 is for rarity 1; a rarity beyond the end takes the last entry. The blueprints are
    // read in the same way.
    std::vector<int> diamondParticleCount, cashParticleCount, confettiParticleCount,
        sparkleExplosionParticleCount;
    Ref<SceneObject> revealedElementsParent, finalRevealCardsParent;
    Blueprints diamondBlueprints, cashBlueprints;
    CeremonyCards cards;
    Ref<GameStoreCardPackFinalRevealCurrencyItem> cashFinalRevealItem, diamondsFinalRevealItem;
    RewardTweenPattern capsuleMovePattern, cardFlyPattern, cashFlyInPattern, diamondsFlyInPattern,
        cashFlyAwayPattern, diamondsFlyAwayPattern;
    Ref<SceneObject> cardsLeftCounter;
    Ref<LocalizedText> cardsLeftLabel;
    Ref<Button> tapToContinueArea, skipAllButton;
    Ref<GameStoreCardsHomeWidget> cardsHomeWidget;
    std::vector<Ref<GameStoreCurrencyWidget>> currencyWidgets;

    AddressedAssetCollection assets;
    // Null until the capsule has loaded. If it is still null when the loading completes, the
    // ceremony goes straight to the line-up.
    Ref<SceneObject> spawnedCapsule;
    RevealedItems revealItems;  // gems, coins, cards
    // Index of the item to be revealed next, so one past currentItem. Once it equals the size of
    // revealItems, the next step is the final reveal.
    std::size_t nextItem = 0;
    Ref<GameStoreCardPackOpeningRevealedItem> currentItem;
    bool hasCashReward = false, hasDiamondsReward = false;
    // Cards not yet sent away, the one on screen included.
    int cardsLeftCount = 0;
    // Empty until the first tap that counts.
    std::optional<double> lastTapTime;
};

}  // namespace Velmora
