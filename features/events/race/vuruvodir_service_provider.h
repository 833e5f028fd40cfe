#pragma once

#include <map>

#include "core/log/logger.h"
#include "features/events/event_gameplay_service.h"
#include "features/events/race/vuruvodir_app_save.h"
#include "messages/entities.h"

namespace Velmora {

class BracketModule;
class IPlayerProxy;
class Vuruvodir;
enum class LeaderboardCoverageStatus;

// Plays the rent races: joins each one's lobby, talks to the web service for it, and pays its rewards. A call
// that fails is logged and made again when the list of events is next updated.
class VuruvodirServiceProvider : public EventGameplayServiceProvider, public IVuruvodirController {
public:
    using Races = OrderedMap<std::string, std::shared_ptr<Vuruvodir>>;
    static constexpr std::string_view LOG_TAG = "VuruvodirServiceProvider";  // of its requests

    UniqueId EventEntityId() const override;
    const Races& CurrentVuruvodirs() const { return currentVuruvodirs; }
    Vuruvodir* RaceOf(const std::string& eventId) const;  // nullptr when none runs
    LeaderboardCoverageStatus GetCoverageStatus(const std::string& eventId) const;
    std::vector<LeaderboardEntry> GetLeaderboardEntries(const std::string& eventId) const;  // ranked from 1
    const std::shared_ptr<Logger>& BotLogger() const { return botLogger; }
    Logger& RequestLogger() { return requestLogger; }

    // --- for its races ---
    void GetScores(const std::string& eventId);
    void StoreScore(const std::string& eventId, std::int64_t score);  // for the next save
    void SetScore(const std::string& eventId, std::int64_t score);    // saves it now, and sends it

    // --- for the screens ---
    bool TryGetCurrentEvent(LiveEvent& event) const override;
    void GetLatestScoreEntries(const std::string& eventId, EntriesCallback onFinished) override;
    std::string GetPlayerEntryId(const std::string& eventId) const override;
    bool IsRankPending(const std::string& eventId) const override;
    int GetPlayerPosition(const std::string& eventId) const override;
    bool IsRewardFound(const LiveEvent& event) const override { return eventsSavedData.contains(event.id); }
    bool IsRewardAvailable(const LiveEvent& event) const override;
    std::vector<Reward> GetRewardsAtPosition(const std::string& eventId, int position) const override;
    bool TryClaimRewards(const LiveEvent& event, std::vector<Reward>& rewards) override;
    bool WasHelpPopupDisplayed() const override { return true; }
    void HelpPopupDisplayed() override {}

    // --- for the service ---
    bool IsController(const Type& controllerType) const override;
    bool HasEventToShow() const override;
    bool TryLoadDataFromAppSave(const AppSave& save) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    virtual UniqueId BotSettingsDefaultId() const;  // followed by the tier of the bracket
    virtual void ScheduleEnterLobbyRequest(const LiveEvent& event, int bracket);
    virtual void ScheduleGetScoresRequest(const VuruvodirEventData& joined);
    virtual void ScheduleSetScoreRequest(const VuruvodirEventData& joined);

    void SaveLobby(const LiveEvent& event, int bracket, const std::string& lobbyId);
    void SaveScoreId(const std::string& eventId, const std::string& scoreId);

    std::shared_ptr<IPlayerProxy> playerProxy;
    bool wasHelpPopupDisplayed = false;

private:
    void SetupCommunicatorCallback() override;
    void OnEventsUpdated() override;
    void OnEventEntity(const GameEntityByIdResponse& response);

    void EvaluateEvents();
    void Evaluate(const LiveEvent& event);
    void ClearPassedEvents();
    void CreateEventAndLeaderboard(const LiveEvent& event, const VuruvodirEventData& joined);

    template <class Request>
    void PostRequest(const Request& request, std::function<void(const typename Request::Response&)> onAnswer,
                     std::string failurePrefix = {});
    void ScheduleInitScoreRequest(const VuruvodirEventData& joined);

    std::optional<int> TryGetBracket() const;
    const BracketModule* FindBracket(int tier) const;                        // logs when there is none
    const VuruvodirEventData* FindJoined(const std::string& eventId) const;  // likewise

    // Nothing is evaluated until the player and these three are there.
    std::optional<std::vector<GameEntityPtr>> brackets;
    std::optional<int> totalCityLevel;
    bool isSavedDataLoaded = false;

    VuruvodirEvents eventsSavedData;
    Races currentVuruvodirs;
    std::vector<std::pair<std::string, EntriesCallback>>
        delayedScoreEntriesRequests;  // until their race runs

    int pendingRequestCount = 0;
    bool isEvaluationDue = false;
    std::vector<std::function<void()>> responsesToHandle;  // one a frame, the newest first
    int lastScoresRequest = 0;
    std::map<std::string, int> shownScoresRequest;  // by event

    const std::shared_ptr<Logger> botLogger = std::make_shared<Logger>();
    Logger requestLogger;
};

}  // namespace Velmora
