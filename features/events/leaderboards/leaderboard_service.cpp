/*
 * Matches waiting controllers with the sources that providers offer. A registration is queued, and
 * OnUpdate works through the queue once the lowest status among the providers is Ready: one pass
 * attaches sources, a later one activates the controller and replies. Score updates wait in a
 * queue of their own under the same condition. When a provider leaves, controllers that lose a
 * needed source return to the queue.
 */
#include "features/events/leaderboards/leaderboard_service.h"

#include "messages/player.h"

namespace Velmora {

void LeaderboardService::SetupCommunicatorCallback() {
    On<GameLoadingGameplayNotice>([this] { Send(PlayerProxyRequest{}); });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        player = response.playerProxy;
        // Reaches the providers that exist by now; later ones get the player in OnRegister.
        for (auto& provider : GetAllValidProviders()) provider.SetPlayer(player);
    });
    On<RegisterLeaderboardController>([this](const RegisterLeaderboardController& request) {
        request.controller->SetStatus(LeaderboardController::Status::PendingActivation);
        // The request is kept because the reply is sent from a later update.
        pendingRequest.push_back({request.controller, Keep(request)});
    });
    On(&LeaderboardService::OnUnregisterLeaderboard);
    On<UpdatePlayerScore>(
        [this](const UpdatePlayerScore& update) { pendingScoreUpdate.push_back(Keep(update)); });
}

void LeaderboardService::OnUnregisterLeaderboard(const UnregisterLeaderboardController& request) {
    for (const auto& controller : request.controllers) {
        controller->Clear();
        // Set after Clear, so that Inactive is the final status. A request still pending is
        // dropped below without a reply.
        controller->SetStatus(LeaderboardController::Status::Inactive);
        std::erase(activeControllers, controller);
        std::erase_if(pendingRequest,
                      [&](const Pending& pending) { return pending.controller == controller; });
    }
}

void LeaderboardService::OnRegister(LeaderboardServiceProvider& provider) {
    UpdateStatus();
    provider.SetPlayer(player);
}

void LeaderboardService::OnUnregister(LeaderboardServiceProvider& provider) {
    std::erase_if(activeControllers, [&](const auto& controller) {
        // RemoveSource turns the status to PendingActivation if a requirement is lost, and the
        // next line reads that as its result.
        for (const auto& [name, source] : provider.AvailableSources()) controller->RemoveSource(*source);
        if (controller->CurrentStatus() != LeaderboardController::Status::PendingActivation) return false;
        // Without a request, reactivation sends no second reply.
        pendingRequest.push_back({controller, nullptr});
        return true;
    });
    UpdateStatus();
}

void LeaderboardService::OnUpdate() {
    if (status == LeaderboardProviderStatus::Ready) {
        std::erase_if(pendingRequest, [this](const Pending& pending) { return TryActivate(pending); });
        // The queue is emptied before the updates are handed out, so one that arrives meanwhile
        // waits for the next frame instead of disturbing this loop.
        for (const auto& update : std::exchange(pendingScoreUpdate, {})) {
            for (auto& provider : GetAllValidProviders()) provider.OnUpdatePlayerScore(*update);
        }
    }
    UpdateStatus();
}

// A controller that gets its last source now is activated in the next frame.
bool LeaderboardService::TryActivate(const Pending& pending) {
    LeaderboardController& controller = *pending.controller;
    if (controller.HasUnfulfilledRequirements()) {
        for (const auto& requirement : controller.SourcesRequirements()) {
            if (requirement.fulfilled) continue;
            // The search goes on after a hit, since another provider may hold an additive source
            // of the same name.
            for (auto& provider : GetAllValidProviders()) {
                if (const auto source = provider.SearchForSource(requirement.name))
                    controller.FulfillRequirement(source);
            }
        }
        return false;
    }
    // A grouped controller starts with no requirements, so 0 is less than 1 and it stays in the
    // queue until it is given one.
    if (std::ssize(controller.SourcesRequirements()) < controller.ExpectedRequirementCount()) return false;
    activeControllers.push_back(pending.controller);
    controller.SetStatus(LeaderboardController::Status::Active);
    if (pending.request) Reply(*pending.request, {.success = true, .controller = pending.controller});
    return true;
}

void LeaderboardService::UpdateStatus() {
    status = GetFirstValidProvider() ? LeaderboardProviderStatus::Ready : LeaderboardProviderStatus::Nothing;
    // The statuses are declared in order of progress, so the minimum is the slowest provider's:
    // Ready and Initializing together give Initializing.
    for (const auto& provider : GetAllValidProviders()) status = std::min(status, provider.Status());
}

}  // namespace Velmora
