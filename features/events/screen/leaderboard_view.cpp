/*
 * Shows the race from countdown to claim. Opening the view asks for the player and the controller,
 * and once both have answered, the phase of the current event picks the panel. The board is loaded
 * in stages: a delay, the score entries, cleaned names, then the rows. A check each second follows
 * the clock and reloads the board when the phase changes. Each load gets a new number, so late
 * answers to an earlier one are dropped. A press on the claim button sets a flag, and the frame
 * update claims when the board and the rank are ready.
 */
#include "features/events/screen/leaderboard_view.h"

#include <fmt/format.h>

#include "core/constants/consts.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/scroll_view.h"
#include "features/events/leaderboards/leaderboard_messages.h"
#include "features/events/screen/leaderboard_row.h"
#include "features/events/screen/multiple_reward_ceremony_panel.h"
#include "messages/ceremonies.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/ceremonies/presentation.h"
#include "services/localization/localization_service.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/text/localized_text.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

namespace {

// Must match the height of the row template plus its spacing, as the scroll position is calculated
// from it.
constexpr float ROW_SIZE = 76;      // with the gap to the next
constexpr int RowsAbovePlayer = 2;  // those to catch up with stay in sight

Clock& GetClock() {
    return Application::Current().GetClock();
}

}  // namespace

void LeaderboardView::Describe(Description& view) {
    using Self = LeaderboardView;
    view.Add<&Self::exitButton, &Self::helpButton, &Self::helpCloseButton, &Self::claimButton,
             &Self::leaderboardRow, &Self::scoreListPanel, &Self::scoreLoadingPanel, &Self::claimRewardPanel,
             &Self::timeRemainingBannerPanel, &Self::eventCountdownPanel, &Self::helpPanel,
             &Self::timeRemainingText, &Self::eventCountdownTitleLabel, &Self::eventCountdownValueLabel,
             &Self::tooltipPanel, &Self::multiRewardPanel, &Self::fadePanel, &Self::endsInLabelColor,
             &Self::noEventAvailableKey, &Self::eventAvailableInKey, &Self::eventFinishedKey,
             &Self::endsInKey, &Self::backgroundMusic, &Self::helpOpen, &Self::claimPressed>();
}

void LeaderboardView::SetupCommunicatorCallback() {
    On<ShowLeaderboardClaimCeremony>(&LeaderboardView::ShowClaimPanel);
}

void LeaderboardView::OnCreated() {
    musicEvent = AudioService::Post(backgroundMusic);
    // Clicks go through a cooldown, so quick repeated taps do not each run the action.
    exitButton->clicked.Add(this, [this] { exitCooldown.ExecuteIfAllowed(); });
    claimButton->clicked.Add(this, [this] { claimButtonClickedCooldown.ExecuteIfAllowed(); });
    helpButton->clicked.Add(this, [this] { ShowOverlay(*helpPanel); });
    helpCloseButton->clicked.Add(this, [this] { helpPanel->SetActive(false); });
}

void LeaderboardView::TransitionIn() {
    // Runs first, so that the loading panel covers the wait and any board request still under way
    // becomes outdated.
    StartLoading();
    timeRemainingBannerPanel->SetActive(false);
    SetClaimShown(false);

    answers.Clear();
    answers.Ask(PlayerProxyRequest{}, [this](const auto& response) { player = response.playerProxy; });
    answers.Ask(GetEventGameplayControllerRequest{.controllerType = &TypeOf<IVuruvodirController>()},
                [this](const GetEventGameplayControllerResponse& response) {
                    controller = response.controller.As<IVuruvodirController>();
                });
    // The phase can be handled only when both answers are in, since the rows need the player as
    // well as the controller.
    answers.WhenAllAnswered([this] { ParseController(); });
}

void LeaderboardView::DestroyView() {
    AudioService::Stop(musicEvent);
    // Matches the pause sent in Claim; without it the ceremonies would stay paused after the view
    // is gone.
    if (claimingRewards) Send(ResumeCeremonyProcess{});
}

void LeaderboardView::OnFocusChanged(bool hasFocus) {
    // Time may have passed while the game was in the background, so the view starts over. During a
    // claim it must not, since that would hide the claim panel in the middle of the ceremony.
    if (hasFocus && IsOpen() && !claimingRewards) TransitionIn();
}

void LeaderboardView::OnUpdate() {
    WatchLoading();
    // The button follows its cooldown, so it turns on by itself when the delay after
    // ShowClaimPanel is over.
    if (claimRewardPanel->IsActiveSelf())
        claimButton->SetInteractable(claimButtonClickedCooldown.IsActionAllowed());
    // Tried again on each frame while the flag stays set, because Claim may have to wait.
    if (isClaimWanted) Claim();
    if (!allowStatusChecking || !controller) return;
    // Unscaled time keeps the check at about one a second even if the game time is slowed or
    // stopped.
    secondsSinceCheck += GetClock().UnscaledDeltaTime();
    if (secondsSinceCheck < 1) return;
    secondsSinceCheck = 0;
    CheckStatus();
}

void LeaderboardView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // The order is that of what covers what: a tutorial comes first, a running claim ignores the
    // button, then an open overlay is closed, and only then is the view itself concerned. With the
    // claim panel open, the button presses claim instead of exit.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    if (claimingRewards) return;
    if (helpPanel->IsActiveSelf()) return helpPanel->SetActive(false);
    if (tooltipPanel->Object().IsActiveSelf()) return tooltipPanel->OnCloseButtonClicked();
    if (loadingStartTime) return UIMessageUtils::SendCloseAppRequest();
    (claimRewardPanel->IsActiveSelf() ? claimButton : exitButton)->Click();
}

void LeaderboardView::Exit() {
    // Stops the loading watch, so a timeout is reported once even if the view lives for some more
    // frames.
    loadingStartTime.reset();
    AudioService::Stop(musicEvent);
    Broadcast(CloseLeaderboardView{});
}

// --- following the race ---

EventPhases LeaderboardView::Phase() const {
    return currentEvent.GetPhase(TimeService::UtcNowTime());
}

void LeaderboardView::ParseController() {
    if (!controller) return ShowNoEventPanel();
    if (!controller->WasHelpPopupDisplayed()) {
        // Comes before the event is followed, so that a waiting claim can close the help again.
        ShowOverlay(*helpPanel);
        controller->HelpPopupDisplayed();
    }
    LiveEvent event;
    controller->TryGetCurrentEvent(event) ? Follow(event) : ShowNoEventPanel();
}

// The current event is in its reward phase only while there is something to claim.
void LeaderboardView::Follow(const LiveEvent& event) {
    currentEvent = event;
    // Recorded here so that the first CheckStatus does not take the phase already handled for a
    // change.
    latestEventPhase = Phase();
    if (latestEventPhase == EventPhases::Registration) return ShowCountdownPanel();
    if (latestEventPhase == EventPhases::Playable) {
        ShowTimeLeft();
        return LoadEntries(DELAYED_GET_LATEST_ENTRIES);
    }
    // The order matters: loading turns status checks off and shows the loading panel, then the
    // claim panel opens over it. The rows created later see that panel and light up the player's
    // row.
    LoadEntries(0);
    ShowClaimPanel();
}

void LeaderboardView::CheckStatus() {
    const EventPhases phase = Phase();
    if (phase == EventPhases::Finished) return TransitionIn();
    if (phase == EventPhases::Registration) return ShowCountdownPanel();
    if (phase == EventPhases::Playable) ShowTimeLeft();
    // The exchange stores the new phase and compares the old one in one step. When Playable turns
    // to Reward, the first check reloads the board; once it is loaded, a later check sees Reward
    // unchanged and goes on to the claim below.
    if (std::exchange(latestEventPhase, phase) != phase) return LoadEntries(DELAYED_GET_LATEST_ENTRIES);
    if (phase != EventPhases::Reward) return;
    if (controller->IsRewardAvailable(currentEvent)) return ShowClaimPanel();
    // The phase is Reward but nothing is left to claim, so the screen falls back to the panel
    // without an event, which also ends the checks.
    ShowBanner(LocalizationService::GetDynamicValue(eventFinishedKey));
    ShowNoEventPanel();
}

void LeaderboardView::StartLoading() {
    allowStatusChecking = false;
    // Makes answers to earlier loads outdated: if load 5 is pending, the number becomes 6 and the
    // answer to 5 no longer matches.
    ++entriesRequest;
    purity.Clear();
    eventCountdownPanel->SetActive(false);
    scoreListPanel->Object().SetActive(false);
    scoreLoadingPanel->SetActive(true);
    loadingStartTime = GetClock().UnscaledTime();
}

void LeaderboardView::EndLoading(SceneObject& shown) {
    loadingStartTime.reset();
    scoreLoadingPanel->SetActive(false);
    // Compares addresses, so exactly the panel passed in is shown and the other is hidden. It must
    // be one of these two, or both stay hidden.
    scoreListPanel->Object().SetActive(&shown == &scoreListPanel->Object());
    eventCountdownPanel->SetActive(&shown == &*eventCountdownPanel);
}

void LeaderboardView::WatchLoading() {
    // An empty start time means nothing is loading. The limit covers one load, as each
    // StartLoading sets the time anew.
    if (!loadingStartTime || GetClock().UnscaledTime() - *loadingStartTime <= LOADING_MAX_VALUE) return;
    DebugTools::LogError(
        "Player spent {0} seconds in front of the loading, an issue may appear. Exit the view.\n"
        "Current dependencies {1}.\nlatest event phase processed: {2}\ncurrent event: {3}\ncurrent event "
        "phase: {4}",
        LOADING_MAX_VALUE, Format("player: {0}, controller: {1}", bool(player), bool(controller)),
        EnumName(latestEventPhase), currentEvent.FullDescription(), EnumName(Phase()));
    Exit();
}

void LeaderboardView::ShowNoEventPanel() {
    allowStatusChecking = false;
    eventCountdownTitleLabel->LocalizeKey(noEventAvailableKey);
    eventCountdownValueLabel->SetEnabled(false);
    EndLoading(*eventCountdownPanel);
}

void LeaderboardView::ShowCountdownPanel() {
    // Checks go on during the countdown: each one comes back here to refresh the timer, until the
    // phase turns playable and the board is loaded.
    allowStatusChecking = true;
    eventCountdownTitleLabel->LocalizeKey(eventAvailableInKey);
    eventCountdownValueLabel->SetEnabled(true);
    TimeFormatter::SetTimerToTextCompact(
        *eventCountdownValueLabel,
        currentEvent.GetRemainingTimeToPhase(EventPhases::Playable, TimeService::UtcNowTime()));
    ShowBanner(LocalizationService::GetDynamicValue(eventFinishedKey));
    EndLoading(*eventCountdownPanel);
}

void LeaderboardView::ShowTimeLeft() {
    const Color32 color(endsInLabelColor);
    const TimeSpan left =
        currentEvent.GetRemainingTimeToPhase(EventPhases::Reward, TimeService::UtcNowTime());
    // The colour is written as two hex digits per channel, so 255, 128, 0 becomes FF8000. The nobr
    // tag keeps the label and the time on one line.
    ShowBanner(fmt::format("<nobr><#{:02X}{:02X}{:02X}>{}</color> {}</nobr>", color.r, color.g, color.b,
                           LocalizationService::GetDynamicValue(endsInKey),
                           TimeFormatter::GetTimerToTextCompact(left)));
}

void LeaderboardView::ShowBanner(const std::string& text) {
    timeRemainingText->SetText(text);
    timeRemainingBannerPanel->SetActive(true);
}

// --- the board ---

void LeaderboardView::LoadEntries(float delay) {
    StartLoading();
    // The number is captured after StartLoading has raised it, so it belongs to this load. It is
    // tested again after the delay and once more when the entries arrive.
    GetTweens().DelayedCall(this, delay, [this, request = entriesRequest] {
        if (request != entriesRequest || !controller) return;
        // The controller may answer after the view is gone, so the callback holds a Ref and tests
        // it before use.
        controller->GetLatestScoreEntries(currentEvent.id, [self = Ref(this), request](const auto& entries) {
            if (self && self->entriesRequest == request) self->OnEntries(entries);
        });
    });
}

void LeaderboardView::OnEntries(std::vector<LeaderboardEntry> entries) {
    leaderboardEntries = std::move(entries);
    PurifiedTranslationsRequest names;
    // The names are sent in the order of the entries, since the answer is matched back by index.
    // Clearing the pending request in StartLoading keeps an old answer from being applied to a new
    // list.
    for (const LeaderboardEntry& entry : leaderboardEntries) names.textsToPurify.push_back(entry.name);
    purity.Ask(std::move(names), [this](const PurifiedTranslationsResponse& response) {
        for (std::size_t i = 0; i < leaderboardEntries.size(); ++i)
            leaderboardEntries[i].name = response.purifiedTexts.at(i);
        if (!controller) return;
        EndLoading(scoreListPanel->Object());
        CreateRows();
        tooltipPanel->Initialize(
            [this](int position) { return controller->GetRewardsAtPosition(currentEvent.id, position); });
        // With the claim panel open, the screen waits for the player's press, so the checks stay
        // off.
        allowStatusChecking = !claimRewardPanel->IsActiveSelf();
    });
}

void LeaderboardView::CreateRows() {
    SceneObject& content = scoreListPanel->content->Object();
    for (const Ref<SceneObject>& row : content.Children()) row->Destroy();

    const int playerIndex = IndexOfOwner(leaderboardEntries, controller->GetPlayerEntryId(currentEvent.id));
    // Each entry is copied, so the changes below affect the row and not the stored list.
    for (int position = 0; LeaderboardEntry entry : leaderboardEntries) {
        // The index is compared before it is raised: the first entry is tested as 0, and from here
        // on position is 1, as the rewards expect.
        const bool isPlayer = position++ == playerIndex;
        // The lobby learns of a new name or token only with the next score.
        if (isPlayer) {
            entry.token = player->Picture();
            entry.name = player->Name();
        }
        if (entry.name.empty() || entry.name == Consts::NO_NAME)
            entry.name = LocalizationService::GetDynamicValue("PROFILE_UNNAMED");
        const Ref<LeaderboardRow> row = leaderboardRow->Instantiate(&content).Get<LeaderboardRow>();
        row->Init(entry, isPlayer, UniqueId(entry.token), [this] { ShowOverlay(tooltipPanel->Object()); });
        row->SetRewardIcons(controller->GetRewardsAtPosition(currentEvent.id, position), position);
        if (isPlayer) playerRow = row;
    }
    if (playerRow) playerRow->ShowRewardCeremonyVisuals(claimRewardPanel->IsActiveSelf());
    ScrollToPlayer();
}

void LeaderboardView::ScrollToPlayer() {
    if (!playerRow) return;
    const int index = IndexOfOwner(leaderboardEntries, controller->GetPlayerEntryId(currentEvent.id));
    const float hidden =
        static_cast<float>(leaderboardEntries.size()) * ROW_SIZE - scoreListPanel->viewport->Height();
    // Example with 20 entries and a viewport of 760: hidden is 760. Index 9 gives 7 * 76 = 532,
    // index 18 gives 1216 and is cut to 772, and index 1 gives -76, which the last line raises to
    // 0.
    const float offset = std::min(static_cast<float>(index - RowsAbovePlayer) * ROW_SIZE, hidden + 12);
    // Ends any scrolling in progress, which would otherwise move the list away from the new
    // position.
    scoreListPanel->StopMovement();
    scoreListPanel->content->SetAnchoredPosition({0, std::max(offset, 0.0f)});
}

void LeaderboardView::ShowOverlay(SceneObject& overlay) {
    // No overlay may open over the claim panel, and the sound is skipped with it.
    if (claimRewardPanel->IsActiveSelf()) return;
    AudioService::Post(helpOpen);
    overlay.SetActive(true);
}

// --- the claim ---

void LeaderboardView::ShowClaimPanel() {
    if (!controller) return;
    allowStatusChecking = false;
    // Anything lying over the board is closed first, since ShowOverlay keeps it from being opened
    // again while the claim is shown.
    helpPanel->SetActive(false);
    tooltipPanel->OnCloseButtonClicked();
    ShowBanner(LocalizationService::GetDynamicValue(eventFinishedKey));
    SetClaimShown(true);
    ScrollToPlayer();
    // Starts the delay afresh each time the panel is shown, so the claim button cannot be pressed
    // right away.
    claimButtonClickedCooldown.ReactivateCooldown();
}

// While the reward waits, the only way out is to claim it.
void LeaderboardView::SetClaimShown(bool isShown) {
    // Drops a press not yet acted on, so it cannot carry over to another showing of the panel.
    isClaimWanted = false;
    claimRewardPanel->SetActive(isShown);
    exitButton->Object().SetActive(!isShown);
    helpButton->Object().SetActive(!isShown);
    if (playerRow) playerRow->ShowRewardCeremonyVisuals(isShown);
}

void LeaderboardView::Claim() {
    // The flag stays set here, so the press is kept until the board has loaded and the rank is
    // settled. If loading takes too long, WatchLoading exits instead.
    if (loadingStartTime || (controller && controller->IsRankPending(currentEvent.id)))
        return;  // the next frame, then
    isClaimWanted = false;
    if (claimingRewards || !controller) return;

    // Read before the claim, because claiming can expire the event, as the tutorial race does.
    const int rank = controller->GetPlayerPosition(currentEvent.id);
    std::vector<Reward> rewards;
    if (!controller->TryClaimRewards(currentEvent, rewards)) {
        DebugTools::LogError("Could not claim reward for event {0}", currentEvent.ToString());
        return Exit();
    }
    claimingRewards = true;
    Send(Synchronous(PauseCeremonyProcess{}));  // packs are granted at once, and would open over the prize
    AudioService::Post(claimPressed);
    claimButton->Object().SetActive(false);
    // The prize panel is switched on while the fade covers the screen, then the fade is lifted.
    // Rank and rewards are captured by copy, since the locals are gone when the fade completes.
    Presentation::Fade(*fadePanel, 1, CEREMONY_START_DELAY).OnComplete([this, rank, rewards] {
        multiRewardPanel->Object().SetActive(true);
        multiRewardPanel->Initialize(rank, rewards, player, musicEvent);
        Presentation::Fade(*fadePanel, 0, CEREMONY_START_DELAY);
    });
}

}  // namespace Velmora
