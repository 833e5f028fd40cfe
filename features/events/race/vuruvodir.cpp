/*
 * Runs one race event: it counts rent as score, sends the total on, and keeps a board of lobby
 * players and bots current. The score id, the remote scores and the saved bots arrive
 * independently; each sets a flag in status and calls DependenciesRetrieved, which moves the
 * cursor once status is ready. BehaviourUpdate then populates the bots, answers waiting callers,
 * refreshes opponents and sends the score. Changes are written to leaderboardProvider and become
 * visible through MoveCursor.
 */
#include "features/events/race/vuruvodir.h"

#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "features/events/race/vuruvodir_service_provider.h"
#include "messages/city.h"
#include "messages/doobers.h"
#include "messages/player.h"

namespace Velmora {

Vuruvodir::Vuruvodir(UniqueId botSettingsId, VuruvodirServiceProvider& provider, LiveEvent event,
                     std::int64_t score)
    : vuruvodirProvider(provider),
      vuruvodirEvent(std::move(event)),
      botSettingsId(botSettingsId),
      scoreTracked(score) {
    On<LeaderboardControllerRegistered>(&Vuruvodir::DependenciesRetrieved);
    On(&Vuruvodir::OnRentCollected);
    On(&Vuruvodir::OnMoneyCollected);
    On<AddVuruvodirRent>([this](const AddVuruvodirRent& rent) { AddScore(rent.amount); });
    On<PlayerSessionDataUpdatedBroadcast>([this](const PlayerSessionDataUpdatedBroadcast& player) {
        leaderboardProvider->UpdatePlayerToken(UniqueId(player.picture));
        MoveCursor();
    });

    const std::string& id = vuruvodirEvent.id;
    leaderboardProvider = &Application::Current()
                               .GetWorld()
                               .Create("EventLeaderboardServiceProvider_Vuruvodir_" + id, &provider.Object())
                               .Add<EventLeaderboardServiceProvider>();
    leaderboardProvider->Initialize(this, id);

    leaderboardController =
        std::make_shared<LeaderboardControllerStandard>(id, provider.EventEntityId().RawValue());
    Send(RegisterLeaderboardController{.controller = leaderboardController});

    botProvider = std::make_shared<EventLeaderboardBotServiceProvider>(provider.BotLogger());
    botProvider->eventFilterId = UniqueId::Create<Tags::Event, Tags::Vuruvodir>();
    // Subscribed before Startup, so that a save handed over during startup isn't missed.
    botProvider->onBotLoaded.Add(this, [this] {
        status.botScoresLoaded = true;
        DependenciesRetrieved();
    });
    botProvider->Startup();
    botProvider->SetController(leaderboardController);

    Announce(Phase());
}

void Vuruvodir::ClearProviders() {
    if (LeaderboardService::ExistingInstance())
        Bus().Send(UnregisterLeaderboardController{.controllers = {leaderboardController}});
    if (leaderboardProvider) leaderboardProvider->Object().Destroy();
    botProvider->Shutdown();
}

EventPhases Vuruvodir::Phase() const {
    return vuruvodirEvent.GetPhase(TimeService::UtcNowTime());
}

void Vuruvodir::BehaviourUpdate() {
    ProcessMessages();
    const EventPhases phase = Phase();
    // It isn't over for good: the clock may have been put back before its start, and be put right again.
    if (phase == EventPhases::Finished && currentPhase == phase) return;
    status.cursorMoved |= leaderboardController->CoverageStatus() == LeaderboardCoverageStatus::Ready;
    if (status.cursorMoved && !status.botPopulated) PopulateBots();
    // Before UpdateOpponents, which may start a new fetch and leave the board incomplete.
    ServeWaitingCallers();
    if (phase == EventPhases::Playable && status.IsReady()) UpdateOpponents();
    SendScoreWhenDue(phase);
    if (phase != currentPhase) Announce(phase);
}

void Vuruvodir::Announce(EventPhases phase) {
    currentPhase = phase;
    Broadcast(VuruvodirPhaseStatusBroadcast{.phase = phase, .eventId = vuruvodirEvent.id});
}

// --- the score ---

void Vuruvodir::OnRentCollected(const PropertyMoneyCollected& rent) {
    if (!IsPlayable()) return;
    // Checked before the cast, which would wrap larger values round to a wrong score.
    if (!std::in_range<std::int64_t>(rent.rentCollected)) {
        throw ArgumentError(Format("RentCollected value is higher than a long.MaxValue. Value received {0}",
                                   rent.rentCollected));
    }
    AddScore(static_cast<std::int64_t>(rent.rentCollected));
}

// Coins fly to the race's button too.
void Vuruvodir::OnMoneyCollected(const MoneyCollected& money) {
    const UniqueId button(VURUVODIR_BUTTON_UI_UNIQUE_ID);
    // The copy sent below would come back to this handler; the target check keeps it from being
    // sent again without end.
    if (!money.isRent || money.uiTargetUniqueId == button || !IsPlayable()) return;
    Broadcast(MoneyCollected{.elementPosition = money.elementPosition,
                             .moneyAmount = money.moneyAmount,
                             .currencyType = money.currencyType,
                             .uiTargetUniqueId = button,
                             .lot = money.lot});
}

void Vuruvodir::AddScore(std::int64_t amount) {
    // On overflow the builtin has stored the wrapped sum, which is replaced by the maximum.
    if (__builtin_add_overflow(scoreTracked, amount, &scoreTracked))
        scoreTracked = std::numeric_limits<std::int64_t>::max();
    vuruvodirProvider.StoreScore(vuruvodirEvent.id, scoreTracked);
    leaderboardProvider->UpdatePlayerScore(scoreTracked);
    // Each gain restarts the countdown, so a quick run of payments is sent as one total.
    scheduleSetScoreCountdown = SET_SCORE_COUNTDOWN;
    scoreReadyToBeSent = true;
    MoveCursor();
}

// The end of the race doesn't wait for the countdown.
void Vuruvodir::SendScoreWhenDue(EventPhases phase) {
    // With 0.02 left and a frame of 0.03 the countdown drops to -0.01, and the score goes out in
    // the next frame. Outside Playable the rest of the countdown is skipped. Until the score id is
    // there, the flag stays set and the score waits.
    if (phase == EventPhases::Playable && scheduleSetScoreCountdown > 0) {
        scheduleSetScoreCountdown -= Application::Current().GetClock().DeltaTime();
    } else if (scoreReadyToBeSent && status.scoreIdRetrieved) {
        scoreReadyToBeSent = false;
        vuruvodirProvider.SetScore(vuruvodirEvent.id, scoreTracked);
    }
}

// --- the board ---

void Vuruvodir::LeaderboardScoreIdRetrieved(std::string newLobbyId, std::string newScoreId) {
    lobbyId = std::move(newLobbyId);
    scoreId = std::move(newScoreId);
    status.scoreIdRetrieved = true;
    leaderboardProvider->SetPlayerScoreId(scoreId);
    DependenciesRetrieved();
}

void Vuruvodir::LeaderboardRemoteDataLoaded(std::vector<ScoreEntry> scores) {
    leaderboardProvider->SetRemoteScores(std::move(scores));
    // The fetched row may lag behind the score counted here, so the local total is written over
    // it.
    leaderboardProvider->UpdatePlayerScore(scoreTracked);
    lastScoresUpdateTime = TimeService::UtcNowEpochSeconds();
    status.remoteDataLoaded = true;
    hasRetrievedFinalScores |= Phase() == EventPhases::Reward;
    DependenciesRetrieved();
}

void Vuruvodir::DependenciesRetrieved() {
    if (status.IsReady()) MoveCursor();
}

void Vuruvodir::MoveCursor() {
    // Covers the larger of the rows shown and the lobby size: 26 rows in a lobby of 20 give {0,
    // 26}.
    const int count = static_cast<int>(leaderboardController->SnapshotContent().size());
    leaderboardController->MoveCursor({0, std::max(count, vuruvodirEvent.lobbySize)}, true);
}

void Vuruvodir::PopulateBots() {
    // Rent may move the cursor before the saved opponents are there.
    if (!status.botScoresLoaded || !botProvider->HasSettings()) return;
    botProvider->Populate(botSettingsId, leaderboardProvider->BotScores());
    status.botPopulated = true;
    lastBotsUpdateTime = TimeService::UtcNowEpochSeconds();
    MoveCursor();
}

void Vuruvodir::UpdateOpponents() {
    const std::int64_t now = TimeService::UtcNowEpochSeconds();
    // The clock may have been put right since.
    lastScoresUpdateTime = std::min(lastScoresUpdateTime, now);
    lastBotsUpdateTime = std::min(lastBotsUpdateTime, now);
    if (now - lastScoresUpdateTime > GET_SCORES_UPDATE_FREQUENCY) {
        GetLatestEntries();
        // Set at the request so that the next frame doesn't ask again; the answer sets it once
        // more.
        lastScoresUpdateTime = now;
    }
    // Readiness is asked again, because GetLatestEntries may have cleared remoteDataLoaded.
    if (!status.IsReady() || now - lastBotsUpdateTime <= BOT_UPDATE_FREQUENCY) return;
    botProvider->playerScore = {.ownerId = scoreId, .score = scoreTracked};
    botProvider->ScheduleForUpdate();
    lastBotsUpdateTime = now;
    MoveCursor();
}

TimeSpan Vuruvodir::NextScoresUpdateTime() const {
    const std::int64_t seconds =
        lastScoresUpdateTime + GET_SCORES_UPDATE_FREQUENCY - TimeService::UtcNowEpochSeconds();
    return TimeSpan::FromSeconds(static_cast<double>(seconds));
}

void Vuruvodir::GetLatestEntries(IVuruvodirController::EntriesCallback onFinished) {
    // Queued before the returns, so the callback waits for a complete board whichever way the call
    // ends.
    if (onFinished) onRetrievingFinished.push_back(std::move(onFinished));
    if (!status.scoreIdRetrieved) return;
    const double now = Application::Current().GetClock().RealTime();
    // A fetch starts when the race is playable and the delay since the last one has passed, or in
    // Reward until the final scores are in. Otherwise the scores already held have to do, and the
    // cursor moves at once if status is ready.
    if (IsPlayable() && now - latestGetScoresTime > GET_SCORES_DELAY_BETWEEN_REQUESTS)
        latestGetScoresTime = now;
    else if (Phase() != EventPhases::Reward || hasRetrievedFinalScores)
        return DependenciesRetrieved();
    status.remoteDataLoaded = false;
    vuruvodirProvider.GetScores(vuruvodirEvent.id);
}

bool Vuruvodir::IsBoardComplete() const {
    return status.IsReady() && status.botPopulated &&
           leaderboardController->CoverageStatus() == LeaderboardCoverageStatus::Ready;
}

void Vuruvodir::ServeWaitingCallers() {
    if (onRetrievingFinished.empty() || !IsBoardComplete()) return;
    const std::vector<LeaderboardEntry> entries = RankedEntries();
    // With no rows the callers stay queued for a later frame.
    if (entries.empty()) return;
    // Taken out first, so that a callback may call GetLatestEntries without changing the list
    // being walked. The latest caller is served first.
    const auto callers = std::exchange(onRetrievingFinished, {});
    for (auto caller = callers.rbegin(); caller != callers.rend(); ++caller) (*caller)(entries);
}

std::vector<LeaderboardEntry> Vuruvodir::RankedEntries() const {
    std::vector<LeaderboardEntry> entries = leaderboardController->SnapshotContent();
    // Positions count from 1 here, unlike the source's, in the order of the snapshot.
    for (int position = 0; LeaderboardEntry & entry : entries) entry.position = ++position;
    return entries;
}

int Vuruvodir::GetPlayerPosition() const {
    if (leaderboardController->CoverageStatus() != LeaderboardCoverageStatus::Ready) {
        DebugTools::LogError("Controller coverage is not ready. Move the controller Cursor first.");
        return -1;
    }
    // Stays -1 when no row bears the player's score id, the same answer as for missing coverage.
    int position = -1;
    for (const LeaderboardEntry& entry : RankedEntries()) {
        if (entry.ownerId == scoreId) position = entry.position;
    }
    return position;
}

}  // namespace Velmora
