/*
 * Connects the wishes' provider to the game's messages: it requests what the provider needs, hands
 * on the answers and passes along the events that bear on wishes. Loading starts with
 * BeginLoading, and processing starts only with the notice that loading has finished. Most
 * handlers just forward to the provider; the service itself keeps no more than the id of a
 * building that has been lifted and not yet put down.
 */
#include "features/citizens/wishes/peep_thought_service.h"

#include "core/ids/consts_filter.h"
#include "messages/auction_time.h"
#include "messages/building_placement.h"
#include "messages/cards.h"
#include "messages/currency.h"
#include "messages/doobers.h"
#include "messages/game_session.h"
#include "messages/mission_hints.h"
#include "messages/world.h"
#include "world/city/world_city.h"

namespace Velmora {

namespace {

// These types add nothing to the response, but handlers are registered by type, so each request
// gets its answer in its own handler.
struct GameEntityPeepThoughts : GameEntityByIdResponse {};
struct GameEntityPeepThoughtsFeature : GameEntityByIdResponse {};
struct GameEntityPeepThoughtsSettings : GameEntityByIdResponse {};

// The subtask's type serves as its name, so start and finish must be reported with the same one.
template <class SubTask>
void Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<PeepThoughtServiceProvider, SubTask>(status);
}

}  // namespace

PeepThoughtServiceProvider& PeepThoughtService::Provider() const {
    // Provider throws when there is none, so a handler that runs too early fails loudly instead of
    // using a null pointer.
    auto* provider = GetFirstValidProvider();
    if (!provider) throw StateError("PeepThoughtService has no provider");
    return *provider;
}

void PeepThoughtService::SetupCommunicatorCallback() {
    On<GameLoadingFinalizeNotice>(&PeepThoughtService::BeginLoading);
    On<WorldCityResponse>([this](const WorldCityResponse& response) {
        if (response.worldCity) Provider().SetCity(response.worldCity);
        // Finished is reported even if the answer holds no city, so loading doesn't hang on it.
        Report<MainWorldCityRequest>(LoadingTrackingStatus::Finished);
    });
    On<CityInventoryResponse>([this](const auto& response) { Provider().SetCards(response.cityInventory); });
    On<TutorialProxyResponse>(
        [this](const auto& response) { Provider().SetTutorials(response.tutorialProxy); });
    On<GameEntityPeepThoughtsFeature>(
        [this](const auto& response) { Provider().SetFeature(response.content); });
    On<GameEntityPeepThoughtsSettings>([this](const auto& response) { Provider().SetSettings(response); });
    On<GameEntityPeepThoughts>([this](const auto& response) {
        Provider().SetRules(response.content);
        Report<GameEntityPeepThoughts>(LoadingTrackingStatus::Finished);
    });
    On<GameLoadingFinishedNotice>([this] { Provider().StartProcessing(); });
    On<GameLoadingChangeContextNotice>([this] { Provider().Clean(); });
    On<SessionEndsNotice>([this] { Provider().PayThanksDue(); });

    On<VisualPropertyDooberPositionResponse>([this](const auto& response) {
        Provider().ShowBubblesAt(response.propertyId, response.dooberPosition);
    });
    On<DeclinePeepThought>([this](const auto& decline) { Provider().Decline(decline.key); });
    On<CompletePeepThought>([this](const auto& complete) {
        Provider().Complete(complete.key);
        // The displayed currency is refreshed a frame later, after the provider has completed the
        // wish.
        StartRoutine(*this, RefreshCurrencyInNextFrame());
    });

    On<BuildingWasRegistered>([this](const BuildingWasRegistered& placed) {
        // A lifted building that is put down again has only been moved, so it is forgotten here
        // and no removal follows.
        unregisteredBuilding = {};
        Provider().OnBuildingRegistered(placed.buildingId, placed.propertyId);
    });
    On<BuildingWasUnregistered>([this](const auto& lifted) { unregisteredBuilding = lifted.buildingId; });
    On<BuildingPlacementExit>([this](const BuildingPlacementExit& exit) {
        // Lifting alone doesn't count as removal; placement must also end with Remove. The
        // exchange empties the id, so another such exit doesn't report the same building again.
        if (exit.exitPlacementSource == ExitPlacementSource::Remove && !unregisteredBuilding.IsEmpty())
            Provider().OnBuildingRemoved(std::exchange(unregisteredBuilding, {}));
    });
    On<UpgradeCompleted>([this] { Provider().OnCardUpgraded(); });
    On<AuctionLots>([this](const AuctionLots& lots) { Provider().SetAuctionLots(lots); });
    On<RefreshPeepThoughtsBlockedByHints>(
        [this](const auto& hints) { Provider().BlockProperties(hints.blockedProperties); });
}

void PeepThoughtService::BeginLoading() {
    // A request for a city that the scenes didn't bring would wait for ever.
    if (!Application::Current().GetWorld().FindFirst<WorldCity>()) return;
    // The start is reported before the request is sent, so that even an immediate answer can't
    // report the finish first. Only the city and the rules are tracked in this way.
    Report<MainWorldCityRequest>(LoadingTrackingStatus::StartedLoading);
    Send(MainWorldCityRequest{});
    Send(ActiveCityInventoryRequest{});
    Send(TutorialProxyRequest{});
    constexpr auto match = TagMatchResultType::MatchFull;
    Send(RequestEntities<GameEntityPeepThoughtsFeature>({ConstsFilter::PeepThoughtsFeature}, match));
    Send(RequestEntities<GameEntityPeepThoughtsSettings>({ConstsFilter::GameSettings}, match));
    Report<GameEntityPeepThoughts>(LoadingTrackingStatus::StartedLoading);
    Send(RequestEntities<GameEntityPeepThoughts>({ConstsFilter::PeepThoughts}, match));
}

Routine PeepThoughtService::RefreshCurrencyInNextFrame() {
    co_await NextFrame();
    Broadcast(UpdateDisplayedCurrency{});
}

}  // namespace Velmora
