/*
 * Drives the loading of a city's plots and turns selection messages into a selected plot and a
 * camera move. Loading is a chain of messages: the finalize notice asks for the world city, its
 * response asks for the entities of the plots, and their arrival completes the task. Selection
 * messages ask the provider for an entity, which is looked up in the stored city, announced as
 * selected and then located, and the location response moves the camera.
 */
#include "world/properties/properties_service.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/cards.h"
#include "messages/game_session.h"
#include "messages/locations.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "simulation/entities/game_entity.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<PropertiesService>(status);
}

// The same report for one request within the loading task, tracked under the type of that request.
template <class TRequest>
void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<PropertiesService, TRequest>(status);
}

}  // namespace

// Registers a handler that lets choose pick the entity from the provider and the message. It is
// captured by value because the handler outlives this call. Without a valid provider the message
// is ignored.
template <class TMessage, class Choose>
void PropertiesService::SelectOn(Choose choose) {
    On<TMessage>([this, choose](const TMessage& message) {
        if (const PropertiesServiceProvider* plots = GetFirstValidProvider())
            SelectNewProperty(choose(*plots, message));
    });
}

void PropertiesService::SetupCommunicatorCallback() {
    // Kept for OnFinalizeNotice, which reads the city name from it.
    On<GameSessionOpen>([this](const GameSessionOpen& session) { currentSession = session.sessionContext; });
    On<GameLoadingFinalizeNotice>(&PropertiesService::OnFinalizeNotice);
    On(&PropertiesService::OnWorldCityResponse);
    On(&PropertiesService::OnEntities);
    // Waits for the end of loading because the provider goes through the entities that OnEntities
    // hands over.
    On<GameLoadingFinishedNotice>([this] {
        if (const PropertiesServiceProvider* plots = GetFirstValidProvider())
            plots->UpdatePropertiesPurchasedStatus();
    });

    SelectOn<SelectNextProperty>([](auto& plots, auto& from) {
        return plots.GetNextProperty(from.propertyEntity, ConstsFilter::Property, ConstsFilter::Utility);
    });
    SelectOn<SelectPreviousProperty>([](auto& plots, auto& from) {
        return plots.GetPreviousProperty(from.propertyEntity, ConstsFilter::Property, ConstsFilter::Utility);
    });
    // Unlike the two above, these take both filters from the message.
    SelectOn<SelectNextRentedProperty>([](auto& plots, auto& from) {
        return plots.GetNextProperty(from.propertyEntity, from.propertyToIncludeFilter,
                                     from.propertyToExcludeFilter);
    });
    SelectOn<SelectPreviousRentedProperty>([](auto& plots, auto& from) {
        return plots.GetPreviousProperty(from.propertyEntity, from.propertyToIncludeFilter,
                                         from.propertyToExcludeFilter);
    });
    SelectOn<SelectFirstProperty>([](auto& plots, auto&) { return plots.GetFirstProperty(); });
    SelectOn<SelectClosestProperty>([](auto& plots, auto&) { return plots.GetClosestProperty(); });
    SelectOn<SelectFirstUtility>([](auto& plots, auto&) { return plots.GetFirstUtility(); });
    SelectOn<SelectClosestUtility>([](auto& plots, auto&) { return plots.GetClosestUtility(); });
    On(&PropertiesService::OnLocation);
}

// --- loading ---

void PropertiesService::OnFinalizeNotice() {
    Report(LoadingTrackingStatus::StartedLoading);
    // A session without a city name, or a scene without a provider, has no plots to load. The task
    // must still be reported as finished here, since the responses that would do so later are not
    // requested.
    if (UniqueId::Filter(Tags::CityName, currentSession).IsEmpty() || !GetFirstValidProvider())
        return Report(LoadingTrackingStatus::Finished);
    Report<MainWorldCityRequest>(LoadingTrackingStatus::StartedLoading);
    Send(MainWorldCityRequest{});
}

void PropertiesService::OnWorldCityResponse(const WorldCityResponse& response) {
    Report<MainWorldCityRequest>(LoadingTrackingStatus::Finished);
    // The next request is reported as started before it is sent, while the task as a whole stays
    // open until OnEntities.
    Report<EntityInInventoryRequest>(LoadingTrackingStatus::StartedLoading);
    worldCity = response.worldCity;

    EntityInInventoryRequest request{.allowCreatingIfNotFound = true};
    std::vector<Ref<WorldProperty>> plots;
    // One pass fills both lists: the ids to ask for entities, and the plots that the provider uses
    // for its distance checks.
    for (const auto& [id, plot] : worldCity->GetPropertiesDictionary()) {
        request.uniqueIds.push_back(id);
        plots.push_back(plot);
    }
    // The provider is fetched anew at each step and may be missing, in which case the request is
    // still sent so that loading can finish.
    if (PropertiesServiceProvider* provider = GetFirstValidProvider())
        provider->SetPropertyWorld(std::move(plots));
    Send(std::move(request));
}

void PropertiesService::OnEntities(const EntityInInventoryResponse& response) {
    Report<EntityInInventoryRequest>(LoadingTrackingStatus::Finished);
    Report(LoadingTrackingStatus::Finished);
    if (PropertiesServiceProvider* provider = GetFirstValidProvider())
        provider->SetPropertyEntities(response.content);
}

// --- selecting ---

void PropertiesService::SelectNewProperty(const GameEntityPtr& property) {
    // Yields null when the provider found nothing, when the city has not arrived yet, or when it
    // has no such plot. The selection then stays as it is.
    const Ref<WorldProperty> plot =
        property && worldCity ? worldCity->FindProperty(property->ContentId()) : nullptr;
    if (!plot) return;
    Broadcast(PropertyGridSelectionEnter{
        .targetEntity = property, .targetObject = &plot->Object(), .fromPropertyMenu = true});
    // The camera does not move here: the answer arrives in OnLocation, which sets it off.
    Send(GetUniqueIdLocationRequest{.uniqueId = plot->GetUniqueId().AddTag(Tags::WorldLocation)});
}

void PropertiesService::OnLocation(const GetUniqueIdLocationResponse& response) {
    const PropertiesServiceProvider* provider = GetFirstValidProvider();
    if (!provider) return;
    if (response.uniqueIdLocationList.empty())
        return DebugTools::LogError("No UniqueIdLocation Transforms found for UniqueID {0}",
                                    response.uniqueId);
    using Options = FocusOnTargetSetupOptions;
    // If the id has several locations, the first one is the target. Zoom, alignment and yaw come
    // from the provider, so they can differ from one provider to another.
    Send(FocusCameraOnTarget{.target = response.uniqueIdLocationList.front(),
                             .alignWithTarget = provider->mustAlignWithTarget,
                             .zoomValue = provider->zoom,
                             .yawDegrees = provider->yawDegrees,
                             .options = Options::UseOverridenSpeed | Options::ReleaseControlWhenDone});
}

}  // namespace Velmora
