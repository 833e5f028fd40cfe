#pragma once

#include <deque>

#include "core/analytics/analytics_event.h"
#include "core/services/service_communicator_behaviour.h"
#include "engine/base/flags.h"

namespace Velmora {

class AnalyticsService;
class ITimeElapsed;
struct AnalyticsReport;

// Takes events to somebody outside.
class AnalyticsServiceProvider : public ProviderFor<AnalyticsService, AnalyticsServiceProvider> {
public:
    int Priority() const override { return 0; }
    virtual bool UseSuperParameters() const { return false; }
    virtual void SetTrackingId(const std::string& playerId) {}
    // Returns whether the event is one of its kind.
    virtual bool Process(const IAnalyticsEvent& event, const std::vector<AnalyticsData>& parameters) = 0;
};

enum class InitialReportDependencies {
    Nothing = 0,
    System = 1,
    Currency = 2,
    Mission = 4,
    Tutorial = 8,
    Player = 16,
    TrackingId = 32,
    Shop = 64,
    AuctionHouse = 128,
    All = 255
};
template <>
inline constexpr bool isFlags<InitialReportDependencies> = true;

// Queues the events of AnalyticsMessage::Send until the login and the first reports are there. From then on they
// leave in order in each frame, with the super parameters: forty values that describe the player's state.
class AnalyticsService : public ServiceCommunicatorBehaviour<AnalyticsService, AnalyticsServiceProvider> {
public:
    AnalyticsService();

    const std::vector<AnalyticsData>& SuperParameters() const { return superParameters; }
    InitialReportDependencies Dependencies() const { return dependencies; }
    Event<const IAnalyticsEvent&> processed;

    void OnCreated() override;
    void OnLateUpdate() override { SendQueuedEvents(); }

protected:
    void SetupCommunicatorCallback() override;

private:
    void OnReport(const AnalyticsReport& report);
    void Set(std::string_view key, AnalyticsData::Content value);
    void Fulfil(InitialReportDependencies dependency);
    void SendQueuedEvents();

    std::vector<AnalyticsData> superParameters;
    std::deque<std::shared_ptr<const IAnalyticsEvent>> eventRequests;
    InitialReportDependencies dependencies = InitialReportDependencies::Nothing;
    std::shared_ptr<const ITimeElapsed> totalPlayTimeElapsedReference;
};

}  // namespace Velmora
