/*
 * Plays the event web service in memory, with a JSON file that keeps scores between runs. Answer
 * picks a handler by endpoint, reads the request and writes the reply. Races aren't stored but
 * computed from the date, while score lines are found by ids built from race, bracket and player.
 * InitScore and SetScore change a line and write the whole file; the other calls leave the file
 * alone.
 */
#include "features/events/web/local_event_service.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/files/folders.h"
#include "engine/scene/json.h"

namespace Velmora {

namespace {

// Hours from midnight, UTC.
constexpr int RegistrationOpens = 3, RaceStarts = 4, RaceEnds = 24 + 3, RewardsExpire = RaceEnds + 48;
constexpr int LobbySize = 20;

LiveEvent RaceOf(DateTime day) {
    // Hours may pass 24: with RaceEnds at 27, the race of the 5th ends on the 6th at 03:00.
    const auto at = [day](int hours) {
        return (day + TimeSpan::FromHours(hours)).ToString(LiveEvent::ISO_8601_FORMAT);
    };
    // Made from the date alone, so each call names the same race alike. The fixed width keeps one
    // day's id from being a prefix of another's, which EnterLobby relies on.
    return {.id = "race-" + day.ToString("yyyy-MM-dd"),
            .type = LocalEventService::RaceType,
            .status = EventStatus::Active,
            .startTime = at(RegistrationOpens),
            .playableStartTime = at(RaceStarts),
            .playableEndTime = at(RaceEnds),
            .endTime = at(RewardsExpire),
            .repeatable = true,
            .useLobby = true,
            .lobbySize = LobbySize};
}

// Up to tomorrow's, those whose phase hasn't begun yet.
std::vector<LiveEvent> RacesBefore(EventPhases phase, DateTime utc) {
    std::vector<LiveEvent> races;
    // 75 / 24 gives 3 days back, which is enough: the race of three days ago expires today at
    // 03:00, that of four days ago did so yesterday.
    for (int day = -RewardsExpire / 24; day <= 1; ++day) {
        LiveEvent race = RaceOf(utc.Date().AddDays(day));
        if (utc < race.StartOf(phase)) races.push_back(std::move(race));
    }
    return races;
}

template <class Request>
Request Read(std::string_view body) {
    Request request;
    ReadJson(body, request);
    return request;
}

}  // namespace

void LocalEventService::Scores::Describe(Description& scores) {
    scores.Add<&Scores::lines>();
}

LocalEventService::LocalEventService()
    : LocalEventService(Application::Current().Get<Folders>().persistentData / "Events" / "scores.json") {}

LocalEventService::LocalEventService(Path scoresFile) : file(std::move(scoresFile)) {
    try {
        if (FileExists(file)) ReadJson(ReadFile(file), scores);
    } catch (const Error& error) {
        // The save has the player's score too, and the next call brings it back.
        DebugTools::LogRefusal("The scores of local races can't be read: {0}", error.what());
        scores = {};
    }
}

std::string LocalEventService::Answer(std::string_view endpoint, std::string_view body, DateTime utc) {
    // Races that are over aren't listed: whoever took part has kept them, and nobody else should join.
    if (endpoint == GetEventsResponse::Endpoint)
        return WriteJson(GetEventsResponse{.events = RacesBefore(EventPhases::Reward, utc)});
    if (endpoint == EnterLobbyDataRequest::Endpoint)
        return WriteJson(EnterLobby(Read<EnterLobbyDataRequest>(body), utc));
    if (endpoint == InitScoreDataRequest::Endpoint)
        return WriteJson(InitScore(Read<InitScoreDataRequest>(body)));
    if (endpoint == GetScoresDataRequest::Endpoint)
        return WriteJson(GetScores(Read<GetScoresDataRequest>(body)));
    if (endpoint == SetScoreDataRequest::Endpoint)
        return WriteJson(SetScore(Read<SetScoreDataRequest>(body)));
    throw ArgumentError(Format("The event service has no call {0}", endpoint));
}

GetLobbyRequestResponse LocalEventService::EnterLobby(const EnterLobbyDataRequest& request, DateTime utc) {
    const std::vector<LiveEvent> races = RacesBefore(EventPhases::Finished, utc);
    // Keeps only lines whose id begins with a race from that list, so old scores don't pile up.
    // The file still has the others until the next Store.
    std::erase_if(scores.lines, [&](const ScoreEntry& line) {
        return std::ranges::none_of(races,
                                    [&](const LiveEvent& race) { return line.id.starts_with(race.id); });
    });
    return {.lobbyId = request.eventId + "/" + request.bracket};
}

GetInitializeScoreRequestResponse LocalEventService::InitScore(const InitScoreDataRequest& request) {
    // Asking again finds the same line, so its score stays and only name and token are replaced.
    ScoreEntry& line = LineOf(request.leaderboardId + "/" + request.playerId);
    line.name = request.name;
    line.token = request.token;
    Store();
    return {.scoreId = line.id};
}

GetScoresRequestResponse LocalEventService::GetScores(const GetScoresDataRequest& request) {
    // Called only for its effect: an unknown id gets a line, so that its player can appear in the
    // list below with a score of 0.
    LineOf(request.scoreId);
    GetScoresRequestResponse response;
    std::ranges::copy_if(scores.lines, std::back_inserter(response.scores), [&](const ScoreEntry& line) {
        // The slash keeps bracket 1 from taking in the players of bracket 10.
        return line.id.starts_with(request.leaderboardId + "/");
    });
    // Highest first, and equal scores keep the order of their lines: 30, 50, 50 become 50, 50, 30
    // with positions 1, 2, 3. Only the copies are numbered.
    std::ranges::stable_sort(response.scores, std::greater(), &ScoreEntry::score);
    for (int position = 0; ScoreEntry & line : response.scores) line.position = ++position;
    return response;
}

SetScoreRequestResponse LocalEventService::SetScore(const SetScoreDataRequest& request) {
    ScoreEntry& line = LineOf(request.scoreId);
    line.score = request.newScore;
    line.name = request.newName;
    line.token = request.newToken;
    Store();
    return {.scoreSaved = line.score};
}

// An unknown id gets a line: a save may come from another device, and without a line it could claim nothing.
ScoreEntry& LocalEventService::LineOf(const std::string& scoreId) {
    const auto found = std::ranges::find(scores.lines, scoreId, &ScoreEntry::id);
    // The reference points into the vector, so it holds only until another line is added or
    // erased.
    return found != scores.lines.end() ? *found : scores.lines.emplace_back(ScoreEntry{.id = scoreId});
}

// A failed write is only logged. The scores stay in memory, and the next Store writes them all
// again.
void LocalEventService::Store() const {
    try {
        CreateFolder(file.parent_path());
        WriteFile(file, WriteJson(scores));
    } catch (const FileError& error) {
        DebugTools::LogRefusal("The scores of local races can't be stored: {0}", error.what());
    }
}

}  // namespace Velmora
