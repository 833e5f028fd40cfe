#include "features/events/web/event_calls.h"

#include "engine/base/text.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

LeaderboardEntry ScoreEntry::ToLeaderboardEntry() const {
    std::string shown;
    std::string_view rest = name;
    for (int count = 0; count < LongestName && !rest.empty(); ++count)
        AppendCharacter(shown, std::max(TakeCharacter(rest), U' '));  // no line breaks
    return {.ownerId = id, .score = score, .name = shown, .token = token, .position = position};
}

// Answers and their base lie at one address, so the base's field can be named for each.
static void DescribeError(Description& body) {
    body.Add("error", &BaseRequestResponse::error);
}

void GetEventsResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add("events", &GetEventsResponse::events);
}

void GetLobbyRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add("lobbyId", &GetLobbyRequestResponse::lobbyId);
}

void EnterLobbyDataRequest::Describe(Description& body) {
    body.Add("eventId", &EnterLobbyDataRequest::eventId);
    body.Add("bracket", &EnterLobbyDataRequest::bracket);
    body.Add("playerId", &EnterLobbyDataRequest::playerId);
    body.Add("playerName", &EnterLobbyDataRequest::playerName);
    body.Add("token", &EnterLobbyDataRequest::token);
}

void GetInitializeScoreRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add("scoreId", &GetInitializeScoreRequestResponse::scoreId);
}

void InitScoreDataRequest::Describe(Description& body) {
    body.Add("leaderboardId", &InitScoreDataRequest::leaderboardId);
    body.Add("playerId", &InitScoreDataRequest::playerId);
    body.Add("name", &InitScoreDataRequest::name);
    body.Add("token", &InitScoreDataRequest::token);
}

void ScoreEntry::Describe(Description& body) {
    body.Add("id", &ScoreEntry::id);
    body.Add("position", &ScoreEntry::position);
    body.Add("name", &ScoreEntry::name);
    body.Add("score", &ScoreEntry::score);
    body.Add("token", &ScoreEntry::token);
}

void GetScoresRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add("scores", &GetScoresRequestResponse::scores);
}

void GetScoresDataRequest::Describe(Description& body) {
    body.Add("leaderboardId", &GetScoresDataRequest::leaderboardId);
    body.Add("scoreId", &GetScoresDataRequest::scoreId);
}

void SetScoreRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add("scoreSaved", &SetScoreRequestResponse::scoreSaved);
}

void SetScoreDataRequest::Describe(Description& body) {
    body.Add("scoreId", &SetScoreDataRequest::scoreId);
    body.Add("eventId", &SetScoreDataRequest::eventId);
    body.Add("newScore", &SetScoreDataRequest::newScore);
    body.Add("newToken", &SetScoreDataRequest::newToken);
    body.Add("newName", &SetScoreDataRequest::newName);
}

}  // namespace Velmora
