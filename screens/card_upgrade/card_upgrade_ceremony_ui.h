/*
 * Declares a view that plays the upgrade of one card as a chain of steps and ends with a close
 * button. It holds a link to the ceremony, a controller that runs the steps, and the steps
 * themselves. The link is completed when the view is destroyed, however far the steps have come.
 */
#pragma once

#include "screens/ceremonies/ceremony_communication.h"
#include "screens/ceremonies/ceremony_step_controller.h"
#include "ui/views/awaited_signals.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class CardUI;
class CardUpgradeBackgroundGlowEffect;
class CardUpgradeCeremonyData;
class LocalizedText;
class UpgradeCeremonyStatsDisplay;

// A card's upgrade on the whole screen: the level rises, the rows appear and count up. Players see upgrades in place,
// on the card; this view is opened from the developer menu, along with its ceremony.
class CardUpgradeCeremonyUI : public BaseCommunicatorView, public ISignalListener {
public:
    // Called once the transition out has ended, just before the view closes.
    std::function<void()> onCompleteCeremony;

    void SkipCeremony();
    void CloseCeremony();

    void OnCreated() override;
    void TransitionIn() override;
    void DestroyView() override { link.CompleteAndUnregisterCeremony(); }
    void OnAndroidBackButtonPressed(bool) override;
    std::vector<AwaitedSignal> AwaitedSignals() override;

    static void Describe(Description& view);

private:
    // A step made of two functions, so that a stage needs no class of its own.
    struct Step final : ICeremonyStep {
        Step(std::function<void()> run, std::function<void()> skip)
            : run(std::move(run)), skip(std::move(skip)) {}
        void Run() override { run(); }
        void Skip() override { skip(); }
        void Clean() override {}
        void ResetStep() override {}
        std::function<void()> run, skip;
    };

    void OnCeremonyReceived(const CardUpgradeCeremonyData& data);
    void ShowCard(const CardUpgradeCeremonyData& data);
    void AddStep(std::function<void()> run, std::function<void()> skip);
    void ExecuteNextCeremonyStep();
    void ShowCloseButton();
    void PlayBackgroundRippleGlowEffect();
    void ShowPostUpgradeLevelText();
    void OnEndOfTransitionOut();

    Ref<CardUI> card;
    Ref<UpgradeCeremonyStatsDisplay> statsDisplay;
    Ref<Button> closeButton, skipButton;
    Ref<Director> cardUpgradeTimeline, maxInstanceUpgradeTimeline, ceremonyTransitionOutTimeline;
    Ref<CardUpgradeBackgroundGlowEffect> backgroundGlow;
    Ref<LocalizedText> maxInstancesText;

    CeremonyCommunicationComponent link;
    CeremonyStepController stepController;
    // Owns the steps handed to stepController by reference; a deque keeps them in place as it
    // grows.
    std::deque<Step> steps;
    // The level shown until the first step raises it by one.
    int levelPreUpgrade = 0;
};

}  // namespace Velmora
