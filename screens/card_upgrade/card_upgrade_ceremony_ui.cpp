/*
 * Shows one card upgrade as a chain of steps. TransitionIn asks for the ceremony; its data fills
 * the card and the stats and decides which steps are added. A step that plays to its end leads to
 * ExecuteNextCeremonyStep, through a timeline's signal or a callback of the stats display, and
 * when no step is left the close button replaces the skip button. Closing sends the stats away,
 * plays the transition out and, on its signal, closes the view.
 */
#include "screens/card_upgrade/card_upgrade_ceremony_ui.h"

#include "engine/animation/director.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "screens/card_upgrade/card_upgrade_effects.h"
#include "screens/card_upgrade/upgrade_ceremony_stats_display.h"
#include "screens/cards/card_ui.h"
#include "screens/ceremonies/presentation.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void CardUpgradeCeremonyUI::Describe(Description& view) {
    using Self = CardUpgradeCeremonyUI;
    view.Add<&Self::card, &Self::statsDisplay, &Self::closeButton, &Self::skipButton,
             &Self::cardUpgradeTimeline, &Self::maxInstanceUpgradeTimeline,
             &Self::ceremonyTransitionOutTimeline, &Self::backgroundGlow, &Self::maxInstancesText>();
    // Nothing in this class calls PlayBackgroundRippleGlowEffect; it is reached only through this
    // entry.
    view.AddOperation<&Self::PlayBackgroundRippleGlowEffect, &Self::ShowPostUpgradeLevelText>();
}

std::vector<AwaitedSignal> CardUpgradeCeremonyUI::AwaitedSignals() {
    return {{cardUpgradeTimeline, "RunNextCeremonyStep", [this] { ExecuteNextCeremonyStep(); }},
            {maxInstanceUpgradeTimeline, "EndOfMaxInstanceUpgrade", [this] { ExecuteNextCeremonyStep(); }},
            {ceremonyTransitionOutTimeline, "EndOfTransitionOut", [this] { OnEndOfTransitionOut(); }}};
}

void CardUpgradeCeremonyUI::OnCreated() {
    On<UpgradeCardCeremonyStarted>([this] { link.DispatchCeremonyReady(); });  // the view may come first
    closeButton->clicked.Add(this, &CardUpgradeCeremonyUI::CloseCeremony);
    skipButton->clicked.Add(this, &CardUpgradeCeremonyUI::SkipCeremony);
}

void CardUpgradeCeremonyUI::TransitionIn() {
    link.Initialize<CardUpgradeCeremony>(Object(), [this](CardUpgradeCeremony& upgrade) {
        upgrade.TakeOver();
        OnCeremonyReceived(upgrade.GetCeremonyData());
    });
}

void CardUpgradeCeremonyUI::OnCeremonyReceived(const CardUpgradeCeremonyData& data) {
    // One ceremony is enough: the steps below must not be added a second time.
    link.UnregisterCallback();
    levelPreUpgrade = data.levelPreUpgrade;
    ShowCard(data);
    statsDisplay->Initialize(data);
    maxInstancesText->Localize({std::to_string(data.maxInstancesPostUpgrade)});

    // Later steps run after this method has returned, so they copy this function and hold on to
    // nothing from data.
    const auto next = [this] { ExecuteNextCeremonyStep(); };
    AddStep([this] { Presentation::Play(*cardUpgradeTimeline); },
            [this] {
                // The level is set by hand as well, so a skip shows it whatever the timeline has
                // called by then.
                Presentation::SkipToEnd(*cardUpgradeTimeline);
                ShowPostUpgradeLevelText();
            });
    // An upgrade without rising stats or a higher limit has only the first step, after which the
    // close button appears.
    if (data.HasStatsToIncrease()) {
        AddStep([this, next] { statsDisplay->RevealStats(next); },
                [this] { statsDisplay->DisplayAllStatsImmediately(); });
        AddStep([this, next] { statsDisplay->StartLerpingStats(next); },
                [this] { statsDisplay->CompleteAllStatLerpsImmediately(); });
    }
    if (data.MaxInstanceCountWillIncrease()) {
        AddStep([this] { Presentation::Play(*maxInstanceUpgradeTimeline); },
                [this] { Presentation::SkipToEnd(*maxInstanceUpgradeTimeline); });
    }
    skipButton->Object().SetActive(true);
    Object().Get<ViewFrame>()->PlayIn();
    ExecuteNextCeremonyStep();
}

void CardUpgradeCeremonyUI::AddStep(std::function<void()> run, std::function<void()> skip) {
    stepController.AddCeremonyStep(steps.emplace_back(std::move(run), std::move(skip)));
}

void CardUpgradeCeremonyUI::ShowCard(const CardUpgradeCeremonyData& data) {
    CardLook look = LookOf(*data.entity, CardContext::CardUpgradeCeremony);
    look.level = data.levelPreUpgrade;
    look.medal = look.state;  // whether the next upgrade could follow is no matter now
    look.isNew = false;
    look.figure = {};  // they are counted up beside the card
    card->Show(std::move(look));
}

void CardUpgradeCeremonyUI::ShowPostUpgradeLevelText() {
    // Counted from the stored level, not the shown one, so a repeated call changes nothing: 4
    // gives 5 both times.
    card->SetCurrentLevel(levelPreUpgrade + 1);
}

void CardUpgradeCeremonyUI::PlayBackgroundRippleGlowEffect() {
    backgroundGlow->Object().SetActive(true);
    // The effect disables itself when it has run out, so an active object alone wouldn't start it
    // again.
    backgroundGlow->SetEnabled(true);
}

void CardUpgradeCeremonyUI::ExecuteNextCeremonyStep() {
    if (!stepController.TryExecuteNextStep()) ShowCloseButton();
}

void CardUpgradeCeremonyUI::SkipCeremony() {
    stepController.SkipAllSteps();
    ShowCloseButton();
}

void CardUpgradeCeremonyUI::ShowCloseButton() {
    skipButton->Object().SetActive(false);
    closeButton->Object().SetActive(true);
}

void CardUpgradeCeremonyUI::OnAndroidBackButtonPressed(bool) {
    Presentation::ClickIfUsable(skipButton->IsActiveAndEnabled() ? skipButton : closeButton);
}

void CardUpgradeCeremonyUI::CloseCeremony() {
    // Hidden at once, so that a second click can't start the way out again.
    closeButton->Object().SetActive(false);
    statsDisplay->StartTransitioningOutStats([this] { Presentation::Play(*ceremonyTransitionOutTimeline); });
}

void CardUpgradeCeremonyUI::OnEndOfTransitionOut() {
    Presentation::Call(onCompleteCeremony);
    Close();
}

}  // namespace Velmora
