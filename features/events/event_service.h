#pragma once

#include "core/time/simple_cron.h"
#include "engine/base/ordered_map.h"
#include "features/events/event_gameplay_service.h"
#include "messages/entities.h"

namespace Velmora {

class EventAppSave;
class EventService;
class KillSwitches;
class Template;
struct GetEventsResponse;
struct UnlockabilitySatisfied;

struct EventSettings {
    enum class SelectedEnvironment { Localhost, Dev, Test, Staging, Live };

    SelectedEnvironment selectedEnvironment = SelectedEnvironment::Dev;  // only shown to developers
    std::string liveUrl;  // the name of a call follows at once, so it ends with a slash

    static void Describe(Description& settings);
};

// Which template plays the events of a type.
struct MatchingType {
    std::string type;
    std::shared_ptr<Template> provider;

    const EventGameplayServiceProvider& Provider() const;
    static void Describe(Description& match);
};

// The list of live events: fetched once a minute, kept in the save, and handed to the provider of each type.
class EventServiceProvider
    : public ProviderFor<EventService, EventServiceProvider, ProviderCommunicatorBehaviour>,
      public IEventServiceProvider {
public:
    static constexpr int RETRY_MAX_COUNT = 1;

    // The callback comes once: with the list, or when the retry has failed too.
    void RetrieveEventsList(std::function<void()> onReceived);
    const std::vector<LiveEvent>& Events() const { return currentEvents; }
    void DeleteAllEvents();

    bool IsReady() const { return hasUnlockEntities && hasGameplayNotice && hasSavedData; }
    TimeSpan RemainingTimeBeforeNextUpdate() const;
    KillSwitches& GetKillSwitches() const;

    void ForceEventExpiration(const std::string& eventId) override;
    std::string Environment() const override;
    const std::string& EnvironmentUrl() const override { return settings.liveUrl; }

    int Priority() const override { return 0; }
    void LoadData(const EventAppSave& save);
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;

    void OnCreated() override { EventGameplayService::Instance(); }  // answers even before there is an event
    void OnUpdate() override;
    static void Describe(Description& provider);

private:
    void SetupCommunicatorCallback() override;
    void OnPrerequisiteNotice();
    void OnUnlocked(const UnlockabilitySatisfied& unlock);

    void RequestEvents();
    void OnEventsReceived(const GetEventsResponse& response);
    void OnRequestFailed(const std::string& error);
    void EndRequest();

    void OnDependencyRetrieved();
    void CorrectOwnEvents();
    void ParseEvents();
    void RemoveEvents(const std::function<bool(const LiveEvent&)>& isGone);
    EventGameplayServiceProvider* ProviderOf(const std::string& type);

    EventSettings settings;
    std::vector<MatchingType> typeMatching;
    Ref<KillSwitches> killSwitches;

    std::vector<LiveEvent> currentEvents;
    std::vector<LiveEvent> currentRequestResponse;  // merged again after each load of the save
    OrderedMap<std::string, Ref<EventGameplayServiceProvider>> gameplayServiceProviders;
    OrderedMap<UniqueId, GameEntityPtr> eventUnlockEntity;
    bool hasUnlockEntities = false, hasGameplayNotice = false, hasSavedData = false;

    SimpleCron eventRefreshCron{0, 1, 0, 0};
    int retryRequestCount = 0;
    std::function<void()> onEventsReceived;
};

// Takes the list of events through loading, and has it fetched again after an absence.
class EventService : public ServiceCommunicatorBehaviour<EventService, EventServiceProvider> {
public:
    static constexpr double DELAY_BEFORE_UPDATE_REQUEST_AFTER_RESUMING_GAME = 0.5;
    static constexpr double DELAY_BETWEEN_UPDATE_REQUESTS_AFTER_RESUMING_GAME = 60;

    bool IsStarted() const { return isStarted; }
    bool IsLoadingOccurring() const { return isLoadingOccurring; }

private:
    void SetupCommunicatorCallback() override;
    void ApplicationStateChanged() override;
    void OnFirstTimeLoading();
    void OnFinalizeNotice();
    void OnRecordsLoaded(const LoadDataResponse& response);
    void Suspend();

    bool requestResponseReceived = false;
    bool isStarted = false;
    bool isLoadingOccurring = true;
    double requestStartTime = 0, gamePausedReferenceTime = 0;  // real seconds
};

}  // namespace Velmora
