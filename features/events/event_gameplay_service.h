#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "messages/live_events.h"

namespace Velmora {

class EventGameplayService;
class GameEntity;

// What a provider may ask of the list of events.
class IEventServiceProvider {
public:
    virtual ~IEventServiceProvider() = default;
    virtual void ForceEventExpiration(const std::string& eventId) = 0;
    virtual std::string Environment() const = 0;
    virtual const std::string& EnvironmentUrl() const = 0;  // empty for the local service
};

// Plays the events of one type. The list of events makes it from a template, and keeps its events up to date.
class EventGameplayServiceProvider
    : public ProviderFor<EventGameplayService, EventGameplayServiceProvider, ProviderCommunicatorBehaviour>,
      public virtual IEventGameplayController {
public:
    // Before the leaderboards, so that a cursor that was moved has its snapshot in the same frame.
    static constexpr UpdateOrder Order = UpdateOrder::Services;

    int Priority() const override { return 0; }

    // These two are also asked of the template itself.
    virtual UniqueId EventEntityId() const = 0;  // its conditions unlock the type
    virtual void InjectEventsDuringUnlocking(const GameEntity& entity,
                                             std::vector<LiveEvent>& listToExpand) const {}

    void Initialize(Ref<IEventServiceProvider> list) { eventServiceProvider = list; }
    void InsertOrUpdate(const LiveEvent& event);
    void Remove(const std::string& eventId);

    virtual bool TryLoadDataFromAppSave(const AppSave& save) = 0;  // false for the record of another
    virtual bool IsController(const Type& controllerType) const;
    virtual bool HasEventToShow() const;

    bool TryGetFirstActiveEvent(LiveEvent& event) const override;
    bool TryGetActiveEventAfter(const LiveEvent& event, LiveEvent& next) const override;

protected:
    virtual void OnEventsUpdated() = 0;

    std::vector<LiveEvent> events;  // the earliest first
    Ref<IEventServiceProvider> eventServiceProvider;
};

// Only collects its events.
class DefaultGameplayServiceProvider : public EventGameplayServiceProvider {
public:
    UniqueId EventEntityId() const override { return {}; }
    bool TryLoadDataFromAppSave(const AppSave&) override { return false; }

private:
    void OnEventsUpdated() override {}
};

// Loads and saves for the providers of events, and hands them to the screens as controllers.
class EventGameplayService
    : public ServiceCommunicatorBehaviour<EventGameplayService, EventGameplayServiceProvider> {
public:
    static constexpr int REQUEST_FRAMES_DELAY = 30;  // after the game comes back

    bool AreProvidersEnabled() const { return areProvidersEnabled; }
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void OnRegister(EventGameplayServiceProvider& provider) override { SendRequestForLoading(&provider); }
    void ApplicationStateChanged() override;
    void OnRecordsLoaded(const LoadDataResponse& response);

    void EnableProviders(bool enabled);
    EventGameplayServiceProvider* FindController(const Type& controllerType) const;

    std::vector<std::shared_ptr<const GetEventGameplayControllerRequest>> currentRequests;
    int cooldownRequest = 0;
    bool areProvidersEnabled = true;
};

// Replaces the event of the same id or adds it, and keeps the earliest first.
void MergeEvent(std::vector<LiveEvent>& events, const LiveEvent& event);

}  // namespace Velmora
