/*
 * Declares the race screen, a view driven by the clock and by answers that arrive later. Its state
 * falls into three groups: what was asked for, what the board shows, and how far the claim has
 * come. The methods keep these in step: a new load outdates the previous one, status checks pause
 * while loading or claiming, and an open claim panel blocks the overlays.
 */
#pragma once

#include "core/time/action_cooldown.h"
#include "engine/animation/tween.h"
#include "messages/live_events.h"
#include "services/audio/audio_service.h"
#include "ui/views/base_view.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class Button;
class CanvasGroup;
class IPlayerProxy;
class Label;
class LeaderboardRow;
class LeaderboardTooltipPanel;
class LocalizedText;
class MultipleRewardCeremonyPanel;
class ScrollView;
class Template;

// The screen of the rent race: a countdown before it, the board while it runs, and the claim after it.
class LeaderboardView : public BaseCommunicatorView {
public:
    // Seconds.
    static constexpr float DELAYED_GET_LATEST_ENTRIES = 2, CEREMONY_START_DELAY = 0.25f;
    static constexpr double CLAIM_START_DELAY = 2, LOADING_MAX_VALUE = 30;

    void OnCreated() override;
    void TransitionIn() override;
    void OnUpdate() override;
    void DestroyView() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;

    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;

    // --- following the race ---
    void ParseController();
    void Follow(const LiveEvent& event);
    void CheckStatus();
    EventPhases Phase() const;

    void StartLoading();
    // Takes either the object of the score list or the countdown panel.
    void EndLoading(SceneObject& shown);
    void WatchLoading();
    void ShowNoEventPanel();
    void ShowCountdownPanel();
    void ShowTimeLeft();
    void ShowBanner(const std::string& text);

    // --- the board ---
    void LoadEntries(float delay);
    void OnEntries(std::vector<LeaderboardEntry> entries);
    void CreateRows();
    void ScrollToPlayer();
    void ShowOverlay(SceneObject& overlay);

    // --- the claim ---
    void ShowClaimPanel();
    void SetClaimShown(bool isShown);
    void Claim();
    void Exit();

    Ref<Button> exitButton, helpButton, helpCloseButton, claimButton;
    std::shared_ptr<Template> leaderboardRow;
    Ref<ScrollView> scoreListPanel;
    Ref<SceneObject> scoreLoadingPanel, claimRewardPanel, timeRemainingBannerPanel, eventCountdownPanel,
        helpPanel;
    Ref<Label> timeRemainingText;
    Ref<LocalizedText> eventCountdownTitleLabel, eventCountdownValueLabel;
    Ref<LeaderboardTooltipPanel> tooltipPanel;
    Ref<MultipleRewardCeremonyPanel> multiRewardPanel;
    Ref<CanvasGroup> fadePanel;
    Color endsInLabelColor;
    std::string noEventAvailableKey = "EVENT_TEXT_NEXTVURUVODIR";
    std::string eventAvailableInKey = "VURUVODIRLEADERBOARD_NEXTVURUVODIRTIMER";
    std::string eventFinishedKey = "EVENT_VURUVODIROVER";
    std::string endsInKey = "VURUVODIRLEADERBOARD_TIMER";
    std::string backgroundMusic, helpOpen = "Evt_Pop", claimPressed = "Evt_Sparkle";

    // Kept apart so that a new load can clear the pending names without losing the questions about
    // the player and the controller.
    PendingAnswers answers{*this}, purity{*this};
    std::shared_ptr<IPlayerProxy> player;
    // Empty until the answer arrives, and it stays empty if there is no race, so methods test it
    // before use.
    Ref<IVuruvodirController> controller;
    LiveEvent currentEvent;
    EventPhases latestEventPhase = EventPhases::Finished;  // that the screen last acted on

    std::vector<LeaderboardEntry> leaderboardEntries;
    int entriesRequest = 0;  // only the answer to the last one counts
    // Set only when the board holds the player's entry; it is also what ScrollToPlayer depends on.
    Ref<LeaderboardRow> playerRow;

    // Turned on when a board or a countdown is shown, and off during loading, a claim, or when no
    // event is available.
    bool allowStatusChecking = false;
    double secondsSinceCheck = 0;
    // Holds a value only while loading, so it also tells the back button and Claim that the board
    // is not ready.
    std::optional<double> loadingStartTime;
    // The first is a press still to be handled. The second is set once the rewards are granted and
    // is not reset, so a view claims once at most.
    bool isClaimWanted = false, claimingRewards = false;
    ActionCooldown exitCooldown{[this] { Exit(); }};
    // The action just sets the flag; the claim itself runs from OnUpdate, which can repeat it
    // until the board is ready.
    ActionCooldown claimButtonClickedCooldown{[this] { isClaimWanted = true; }, CLAIM_START_DELAY};
    AudioEventReference musicEvent;
};

}  // namespace Velmora
