/*
 * Builds the four web calls of a race and brings their answers back into the provider. Joining is
 * a chain: the lobby answer stores the record and asks for a score id, whose answer reaches the
 * running race and may fetch the scores. PostRequest queues a handler for success and failure
 * alike, and OnUpdate runs it later, so handlers keep copies of what they need and find the race
 * again by event id.
 */
#include "core/constants/consts.h"
#include "core/log/debug_tools.h"
#include "features/events/race/vuruvodir.h"
#include "features/events/race/vuruvodir_service_provider.h"
#include "features/events/web/event_web.h"
#include "messages/player.h"

namespace Velmora {

namespace {

std::string NameToSend(const IPlayerProxy& player) {
    return player.Name().empty() ? Consts::NO_NAME : player.Name();
}

std::string TokenToSend(const IPlayerProxy& player) {
    return player.Picture().empty() ? Consts::DEFAULT_TOKEN : player.Picture();
}

}  // namespace

// Each request ends in exactly one handler, whatever the answer.
template <class Request>
void VuruvodirServiceProvider::PostRequest(const Request& request,
                                           std::function<void(const typename Request::Response&)> onAnswer,
                                           std::string failurePrefix) {
    const auto log = [](RequestDirection direction, const auto& data) {
        DEV_ONLY(NetworkCall::LogRequest(LOG_TAG, direction, Request::Endpoint, WriteJson(data)));
    };
    const auto fail = [this](const std::string& error) {
        DEV_ONLY(requestLogger.Log(Format("Failed .../{0}: {1}\n", Request::Endpoint, error)));
        // Even a failure is queued, because OnUpdate lowers pendingRequestCount only for queued
        // handlers; logging straight away would leave the count up and block all further
        // evaluation.
        responsesToHandle.push_back([error] { DebugTools::LogError(error); });
    };
    const auto onSuccess = [this, log, fail, onAnswer](const typename Request::Response& response) {
        // An answer can arrive and still carry an error text, which then counts as a failure,
        // though without the prefix.
        if (!response.error.empty()) return fail(response.error);
        log(RequestDirection::Receive, response);
        responsesToHandle.push_back([onAnswer, response] { onAnswer(response); });
    };
    const auto onFailure = [fail, failurePrefix](const NetworkErrorResponse& response) {
        fail(failurePrefix + response.error);
    };
    log(RequestDirection::Send, request);
    ++pendingRequestCount;
    StartRoutine(*this,
                 EventWeb::Post(eventServiceProvider->EnvironmentUrl(), request, onSuccess, onFailure));
}

void VuruvodirServiceProvider::ScheduleEnterLobbyRequest(const LiveEvent& event, int bracket) {
    const EnterLobbyDataRequest request{.eventId = event.id,
                                        .bracket = std::to_string(bracket),
                                        .playerId = playerProxy->PlayerId(),
                                        .playerName = playerProxy->Name(),
                                        .token = playerProxy->Picture()};
    PostRequest(request, [this, event, bracket](const GetLobbyRequestResponse& response) {
        // Without a lobby no record is stored, so the next evaluation asks again.
        if (response.lobbyId.empty())
            return DebugTools::LogError("The event {0} has given no lobby", event.id);
        SaveLobby(event, bracket, response.lobbyId);
        ScheduleInitScoreRequest(eventsSavedData.at(event.id));
    });
}

void VuruvodirServiceProvider::ScheduleInitScoreRequest(const VuruvodirEventData& joined) {
    const InitScoreDataRequest request{.leaderboardId = joined.lobbyId,
                                       .playerId = playerProxy->PlayerId(),
                                       .name = NameToSend(*playerProxy),
                                       .token = TokenToSend(*playerProxy)};
    PostRequest(request, [this, eventId = joined.eventId](const GetInitializeScoreRequestResponse& response) {
        // The record keeps its lobby and its empty score id, so the next evaluation repeats only
        // this call.
        if (response.scoreId.empty())
            return DebugTools::LogError("A strange thing happen. ScoreId is empty.");
        SaveScoreId(eventId, response.scoreId);
    });
}

void VuruvodirServiceProvider::ScheduleGetScoresRequest(const VuruvodirEventData& joined) {
    const GetScoresDataRequest request{.leaderboardId = joined.lobbyId, .scoreId = joined.scoreId};
    // The number is taken when the request is made. If answers 4 and 5 of one event arrive in that
    // order and wait together, 5 runs first and shows its scores; then 4 is below the stored 5 and
    // is dropped.
    PostRequest(request,
                [this, eventId = joined.eventId, number = ++lastScoresRequest](const auto& response) {
                    Vuruvodir* race = RaceOf(eventId);
                    // The race is checked first, so that the lookup, which starts a missing event
                    // at 0, makes no entry for a race that has gone.
                    if (!race || number < shownScoresRequest[eventId])
                        return;  // a later request has overtaken it
                    shownScoresRequest[eventId] = number;
                    race->LeaderboardRemoteDataLoaded(response.scores);
                });
}

void VuruvodirServiceProvider::ScheduleSetScoreRequest(const VuruvodirEventData& joined) {
    const SetScoreDataRequest request{.scoreId = joined.scoreId,
                                      .eventId = joined.eventId,
                                      .newScore = joined.scoreValue,
                                      .newToken = TokenToSend(*playerProxy),
                                      .newName = NameToSend(*playerProxy)};
    // Success needs no work, but the empty handler must still be queued to lower the count.
    PostRequest(request, [](const SetScoreRequestResponse&) {}, "Could not set the score. Error: ");
}

}  // namespace Velmora
