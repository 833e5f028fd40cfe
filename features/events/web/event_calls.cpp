/*
 * Describes the bodies of the event calls, so that one list of fields per struct serves both
 * reading and writing JSON. Answers first pass through DescribeError and then add their own
 * fields; requests add theirs directly. A score row can also be turned into a leaderboard entry,
 * which limits its name.
 */
#include "features/events/web/event_calls.h"

#include "engine/base/text.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

LeaderboardEntry ScoreEntry::ToLeaderboardEntry() const {
    std::string shown;
    // A view that TakeCharacter shortens from the front, leaving name itself whole. The loop
    // counts characters and not bytes: a name of 20 stops after 16, one of 5 when nothing is left.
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
    body.Add<&GetEventsResponse::events>();
}

void GetLobbyRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add<&GetLobbyRequestResponse::lobbyId>();
}

void EnterLobbyDataRequest::Describe(Description& body) {
    using Self = EnterLobbyDataRequest;
    body.Add<&Self::eventId, &Self::bracket, &Self::playerId, &Self::playerName, &Self::token>();
}

void GetInitializeScoreRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add<&GetInitializeScoreRequestResponse::scoreId>();
}

void InitScoreDataRequest::Describe(Description& body) {
    using Self = InitScoreDataRequest;
    body.Add<&Self::leaderboardId, &Self::playerId, &Self::name, &Self::token>();
}

void ScoreEntry::Describe(Description& body) {
    using Self = ScoreEntry;
    // This list shapes the rows of a GetScores answer and also the lines of the local scores file,
    // so a change here reaches files already stored.
    body.Add<&Self::id, &Self::position, &Self::name, &Self::score, &Self::token>();
}

void GetScoresRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add<&GetScoresRequestResponse::scores>();
}

void GetScoresDataRequest::Describe(Description& body) {
    using Self = GetScoresDataRequest;
    body.Add<&Self::leaderboardId, &Self::scoreId>();
}

void SetScoreRequestResponse::Describe(Description& body) {
    DescribeError(body);
    body.Add<&SetScoreRequestResponse::scoreSaved>();
}

void SetScoreDataRequest::Describe(Description& body) {
    using Self = SetScoreDataRequest;
    body.Add<&Self::scoreId, &Self::eventId, &Self::newScore, &Self::newToken, &Self::newName>();
}

}  // namespace Velmora
