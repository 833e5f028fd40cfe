/*
 * Creates leaderboards on the device, ties a bot provider and a controller to each, and announces
 * them by message. CreateNewLeaderboard stores the three together before sending; the answer
 * reaches OnControllerRegistered, which finds the entry again by its controller. The test provider
 * holds one such leaderboard and keeps its bots still until CountDown has run twice, for
 * population and for registration, in either order.
 */
#include "features/events/bots/leaderboard_gameplay_provider.h"

namespace Velmora {

LeaderboardGameplayProvider::LeaderboardContent& LeaderboardGameplayProvider::CreateNewLeaderboard(
    std::shared_ptr<LeaderboardBotServiceProvider> botProvider, const UniqueId& name,
    const IntRange& boundaries) {
    // Stored before anything is sent, so that an answer can find its entry. botProvider is moved
    // from here, hence content.botProvider below.
    contents.push_back({std::make_shared<GameplayLeaderboardData>(name, boundaries), std::move(botProvider),
                        std::make_shared<LeaderboardControllerStandard>(name.RawValue())});
    LeaderboardContent& content = contents.back();
    content.botProvider->Startup();
    content.botProvider->SetController(content.controller);
    Send(RegisterLeaderboardData{.localData = content.leaderboardData});
    Send(RegisterLeaderboardController{.controller = content.controller});
    return content;
}

void LeaderboardGameplayProvider::OnControllerRegistered(const LeaderboardControllerRegistered& response) {
    const auto content = std::ranges::find(contents, response.controller, &LeaderboardContent::controller);
    if (content != contents.end()) OnLeaderboardRegistered(*content);
}

void TestLeaderboardGameplayProvider::ReceiveFinalizeNotice(const GameLoadingFinalizeNotice&) {
    if (!Contents().empty()) return;
    CreateNewLeaderboard(std::make_shared<LeaderboardBotServiceProvider>(),
                         UniqueId(DEFAULT_GAMEPLAY_LEADERBOARD));
}

// Each change of city brings this notice again.
void TestLeaderboardGameplayProvider::ReceiveLoadingFinished(const GameLoadingFinishedNotice&) {
    // The empty check comes first, so a notice that finds no leaderboard leaves isPopulated false
    // and a later one can still populate.
    if (Contents().empty() || std::exchange(isPopulated, true)) return;
    Contents().front().botProvider->Populate(Contents().front().leaderboardData);
    CountDown();
}

void TestLeaderboardGameplayProvider::CountDown() {
    if (--init == 0) Contents().front().controller->MoveCursor({0, 40});
}

void TestLeaderboardGameplayProvider::OnUpdate() {
    if (init > 0) return;
    updateCooldown -= Application::Current().GetClock().DeltaTime();
    if (updateCooldown >= 0) return;
    // Overshoot is dropped: with frames of 0.4 s the cooldown goes 1, 0.6, 0.2, -0.2, so the bots
    // are scheduled after 1.2 s and the wait starts at 1 again.
    updateCooldown = COOLDOWN;
    for (const LeaderboardContent& content : Contents()) {
        if (content.botProvider->CanStartUpdateCycle()) content.botProvider->ScheduleForUpdate();
    }
}

}  // namespace Velmora
