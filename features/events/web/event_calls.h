#pragma once

#include "messages/live_events.h"

namespace Velmora {

// The five calls of the event web service (docs/events.md). Fields are the keys of the JSON bodies, in this order.

struct BaseRequestResponse {
    std::string error;
};

struct GetEventsResponse : BaseRequestResponse {
    static constexpr const char* Endpoint = "GetEvents";
    std::vector<LiveEvent> events;
    static void Describe(Description& body);
};

struct GetLobbyRequestResponse : BaseRequestResponse {
    std::string lobbyId;
    static void Describe(Description& body);
};
struct EnterLobbyDataRequest {
    static constexpr const char* Endpoint = "EnterLobby";
    using Response = GetLobbyRequestResponse;
    std::string eventId, bracket, playerId, playerName, token;
    static void Describe(Description& body);
};

struct GetInitializeScoreRequestResponse : BaseRequestResponse {
    std::string scoreId;
    static void Describe(Description& body);
};
struct InitScoreDataRequest {
    static constexpr const char* Endpoint = "InitScore";
    using Response = GetInitializeScoreRequestResponse;
    std::string leaderboardId, playerId, name, token;
    static void Describe(Description& body);
};

// One player of a lobby.
struct ScoreEntry {
    static constexpr int LongestName = 16;  // characters

    std::string id;
    int position = 0;
    std::string name;
    std::int64_t score = 0;
    std::string token;

    LeaderboardEntry ToLeaderboardEntry() const;  // cuts the name to one short line
    static void Describe(Description& body);
};
struct GetScoresRequestResponse : BaseRequestResponse {
    std::vector<ScoreEntry> scores;
    static void Describe(Description& body);
};
struct GetScoresDataRequest {
    static constexpr const char* Endpoint = "GetScores";
    using Response = GetScoresRequestResponse;
    std::string leaderboardId, scoreId;
    static void Describe(Description& body);
};

struct SetScoreRequestResponse : BaseRequestResponse {
    std::int64_t scoreSaved = 0;
    static void Describe(Description& body);
};
struct SetScoreDataRequest {
    static constexpr const char* Endpoint = "SetScore";
    using Response = SetScoreRequestResponse;
    std::string scoreId, eventId;
    std::int64_t newScore = 0;  // the total, so the next call makes up for a lost one
    std::string newToken, newName;
    static void Describe(Description& body);
};

}  // namespace Velmora
