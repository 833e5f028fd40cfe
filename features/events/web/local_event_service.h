#pragma once

#include "engine/files/files.h"
#include "features/events/web/event_calls.h"

namespace Velmora {

// The event web service for players who have none. Each day has a rent race: registration opens an hour before
// it, it runs for 23 hours, and its rewards wait for two days. Everybody of one bracket shares a lobby.
class LocalEventService {
public:
    static constexpr const char* RaceType = "Event_Vuruvodir";

    LocalEventService();  // keeps its scores in the data folder
    explicit LocalEventService(Path file);

    double delay = 0;  // seconds until the game gets an answer, for tests; at least one frame

    // From JSON to JSON. Throws for an unknown endpoint and for a body that can't be read.
    std::string Answer(std::string_view endpoint, std::string_view body, DateTime utc);

private:
    struct Scores {
        std::vector<ScoreEntry> lines;  // their ids are "race/bracket/player"
        static void Describe(Description& scores);
    };

    GetLobbyRequestResponse EnterLobby(const EnterLobbyDataRequest& request, DateTime utc);
    GetInitializeScoreRequestResponse InitScore(const InitScoreDataRequest& request);
    GetScoresRequestResponse GetScores(const GetScoresDataRequest& request);
    SetScoreRequestResponse SetScore(const SetScoreDataRequest& request);

    ScoreEntry& LineOf(const std::string& scoreId);
    void Store() const;

    Path file;
    Scores scores;
};

}  // namespace Velmora
