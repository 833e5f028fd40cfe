/*
 * Collects analytics events in a queue and passes them to the providers with a snapshot of the
 * player's state. Messages and reports keep that state current through Set, and some of them also
 * mark a startup dependency through Fulfil. Once the eight dependencies are met, an appStarted
 * event joins the queue, and the late update of each frame may empty it. Events requested before
 * then wait in their original order.
 */
#include "services/analytics/analytics_service.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "core/time/time_elapsed_counter.h"
#include "engine/device/device.h"
#include "messages/analytics.h"
#include "messages/backend.h"
#include "messages/game_session.h"

namespace Velmora {

namespace {

// Has no data of its own; what it tells comes from the super parameters added on sending.
struct AnalyticsAppStarted : AnalyticsEvent {
    AnalyticsAppStarted() : AnalyticsEvent("appStarted", {}) {}
};

}  // namespace

// This list fixes the permitted keys: Set throws for a name that is missing here, so a new
// parameter has to be added here first. Until something sets it, a parameter goes out with the
// initial value given here.
AnalyticsService::AnalyticsService()
    : superParameters{{"appVersion", std::string()},
                      {"gameContext", std::string()},
                      {"totalPlayTime", 0},
                      {"sessionCount", 0},
                      {"dayCount", 0},
                      {"isCheater", false},
                      {"payingUser", false},
                      {"playTimeToConversion", 0},
                      {"totalHCEarned", 0},
                      {"totalHCPurchased", 0},
                      {"totalHCSpent", 0},
                      {"currentHC", 0},
                      {"totalSCEarned", 0},
                      {"totalSCPurchased", 0},
                      {"totalSCSpent", 0},
                      {"currentSC", 0},
                      {"buildersPassCurrentID", std::string()},
                      {"buildersPassCurrentLevel", 0},
                      {"buildersPassCurrentPremium", false},
                      {"cityWealth", 0},
                      {"cityPopulation", 0},
                      {"cityEfficiency", 0},
                      {"cityLevel", 0},
                      {"worldLevel", 0},
                      {"currentEpisode", std::string()},
                      {"currentMission", std::string()},
                      {"cityFreeSpace", 0},
                      {"lastTutorialSequenceCompleted", std::string()},
                      {"currentTutorialSequence", std::string()},
                      {"currentTutorialStep", std::string()},
                      {"ftueRewardSegment", std::string()},
                      {"karma", 0},
                      {"dailyKarma", 0},
                      {"missionsComplete", 0},
                      {"venturesComplete", 0},
                      {"auctionBidsWon", 0},
                      {"countersOwned", 0},
                      {"customizationsUsed", 0},
                      {"cityRentPerHour", 0},
                      {"signedIn", std::string()}} {}

void AnalyticsService::SetupCommunicatorCallback() {
    On<AnalyticsMessage>([this](const AnalyticsMessage& message) { eventRequests.push_back(message.event); });
    On(&AnalyticsService::OnReport);
    // Opening a session and changing it write the same key, so the latest message wins.
    On<GameSessionOpen>(
        [this](const GameSessionOpen& open) { Set("gameContext", open.sessionContext.RawValue()); });
    On<ChangeGameSession>(
        [this](const ChangeGameSession& change) { Set("gameContext", change.newSessionId); });
    // Keeps the counter rather than a number, so that SendQueuedEvents can read the play time at
    // the moment of sending.
    On<AnalyticsTimeElapsedReference>([this](const AnalyticsTimeElapsedReference& message) {
        totalPlayTimeElapsedReference = message.timeElapsedReference;
    });
    On<PlayerLoggedIn>([this](const PlayerLoggedIn& login) {
        // The providers get the id before the dependency is marked, because marking it may be what
        // opens the queue. A later login passes its id on again, though Fulfil then has nothing
        // left to do.
        for (auto& provider : GetAllValidProviders()) provider.SetTrackingId(login.playerId);
        Fulfil(InitialReportDependencies::TrackingId);
    });
    On<UpdatePlayerTokenCount>(
        [this](const UpdatePlayerTokenCount& tokens) { Set("countersOwned", tokens.playerTokenCount); });
    On<SignIn>([this](const SignIn& signIn) { Set("signedIn", std::string(EnumName(signIn.platform))); });
}

// Covers the one dependency that waits for no message. The splash screen serves as the context
// until a session opens.
void AnalyticsService::OnCreated() {
    Set("appVersion", Application::Current().Get<Device>().appVersion);
    Set("gameContext", std::string("Splashscreen"));
    Fulfil(InitialReportDependencies::System);
}

// Handles one kind of report per call. The six kinds that end in Fulfil, together with System and
// TrackingId, make up the eight bits of All.
void AnalyticsService::OnReport(const AnalyticsReport& report) {
    using enum InitialReportDependencies;
    if (const auto* player = report.As<AnalyticsPlayerReport>()) {
        Set("totalPlayTime", player->totalPlayTime);
        Set("sessionCount", player->sessionCount);
        Set("dayCount", player->dayCount);
        Fulfil(Player);
    } else if (const auto* wallet = report.As<AnalyticsCurrencyReport>()) {
        Set("currentSC", wallet->softCurrency);
        Set("currentHC", wallet->hardCurrency);
        Set("totalHCPurchased", wallet->totalHardCurrencyPurchased);
        Set("totalHCEarned", wallet->totalHardCurrencyEarned);
        Set("totalHCSpent", wallet->totalHardCurrencySpent);
        Set("totalSCPurchased", wallet->totalSoftCurrencyPurchased);
        Set("totalSCEarned", wallet->totalSoftCurrencyEarned);
        Set("totalSCSpent", wallet->totalSoftCurrencySpent);
        Fulfil(Currency);
    } else if (const auto* missions = report.As<AnalyticsMissionsCompletedCountReport>()) {
        Set("missionsComplete", missions->count);
        Fulfil(Mission);
    } else if (const auto* tutorial = report.As<AnalyticsTutorialSequenceReport>()) {
        Set("currentTutorialSequence", tutorial->currentTutorialSequence);
        Set("lastTutorialSequenceCompleted", tutorial->lastTutorialSequenceCompleted);
        Set("currentTutorialStep", tutorial->currentTutorialStep);
        Fulfil(Tutorial);
    } else if (const auto* shop = report.As<AnalyticsShopReport>()) {
        Set("playTimeToConversion", shop->playTimeToConversion);
        Set("payingUser", shop->payingUser);
        Fulfil(Shop);
    } else if (const auto* auctions = report.As<AnalyticsAuctionHouseReport>()) {
        Set("auctionBidsWon", auctions->auctionBidsWon);
        Fulfil(AuctionHouse);
    } else if (const auto* level = report.As<AnalyticsCityLevelReport>()) {
        // This report and the three kinds below mark no dependency, so early events can leave
        // while these values are still the initial ones.
        Set("cityLevel", level->level);
    } else if (const auto* city = report.As<AnalyticsCityMetricsReport>()) {
        Set("cityWealth", city->wealth);
        Set("cityEfficiency", city->efficiency);
        Set("cityPopulation", city->population);
        Set("cityRentPerHour", city->rentPerHour);
    } else if (const auto* story = report.As<AnalyticsNarrativeReport>()) {
        Set("currentEpisode", story->episode);
        Set("currentMission", story->mission);
    } else if (const auto* space = report.As<AnalyticsCityFreeSpaceReport>()) {
        Set("cityFreeSpace", space->remainingSpace);
    }
}

void AnalyticsService::Set(std::string_view key, AnalyticsData::Content value) {
    const auto found = std::ranges::find(superParameters, key, &AnalyticsData::Key);
    // Fails loudly on an unknown key instead of adding a parameter that the constructor does not
    // list.
    if (found == superParameters.end())
        throw KeyError("Key " + std::string(key) + " is not a super parameter");
    found->SetValue(std::move(value));
}

// Queues appStarted once, on the step that completes the set. If Shop is the last one open, the
// flags stand at 191; adding 64 gives 255 and the event is queued. Later reports return at the
// first check, and a repeated report before that adds a bit already present.
void AnalyticsService::Fulfil(InitialReportDependencies dependency) {
    if (dependencies == InitialReportDependencies::All) return;
    Add(dependencies, dependency);
    if (dependencies == InitialReportDependencies::All)
        eventRequests.push_back(std::make_shared<AnalyticsAppStarted>());
}

void AnalyticsService::SendQueuedEvents() {
    // In a restart the providers go before the service does.
    if (eventRequests.empty() || dependencies != InitialReportDependencies::All || !GetFirstValidProvider())
        return;
    // Read once per batch, so events leaving in the same frame share one play time. It replaces
    // the total from the player report; without a counter that total stays.
    if (totalPlayTimeElapsedReference) Set("totalPlayTime", totalPlayTimeElapsedReference->SecondsElapsed());
    // Empties the queue before the loop, so an event requested by a provider or a listener
    // meanwhile lands in the new queue and waits for the next run, and the iteration is not
    // disturbed.
    for (const auto& event : std::exchange(eventRequests, {})) {
        // A fresh copy for each event keeps one event's data out of the next. The super parameters
        // come first: an event with two values of its own yields 42 entries. Equal keys are not
        // merged.
        std::vector<AnalyticsData> all = superParameters;
        all.insert(all.end(), event->Data().begin(), event->Data().end());
        bool isProcessed = false;
        // Every valid provider is offered the event, even after one has accepted it.
        for (auto& provider : GetAllValidProviders())
            isProcessed |= provider.Process(*event, provider.UseSuperParameters() ? all : event->Data());
        // An event nobody takes is logged and dropped, not queued again.
        if (!isProcessed)
            DebugTools::LogError(
                "Analytics Service - Event '{0}' could not be processed by any of the analytics provider",
                event->Name());
        // Fires for unclaimed events too.
        processed(*event);
    }
}

}  // namespace Velmora
