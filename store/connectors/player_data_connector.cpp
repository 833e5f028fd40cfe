/*
 * Answers the store's questions about the player's rent, current city and city levels by sending
 * request messages to the game and translating the replies. The session and level questions each
 * send a request of their own, while both rent questions go through WithMetrics and share one
 * table. A callback runs when the response arrives, or at once if the table is already at hand.
 */
#include "messages/city.h"
#include "messages/city_levels.h"
#include "messages/game_session.h"
#include "store/bridges/player_data_bridge.h"
#include "store/connectors/bridge_service.h"
#include "store/connectors/conversions.h"

namespace Velmora {
namespace {

class PlayerDataBridgeServiceProvider;
using PlayerDataBridgeService = BridgeServiceOf<PlayerDataBridgeServiceProvider>;
using VelmoraPlayerDataBridgeConnector = ProviderConnector<PlayerDataBridge, PlayerDataBridgeServiceProvider>;

class PlayerDataBridgeServiceProvider
    : public ProviderFor<PlayerDataBridgeService, PlayerDataBridgeServiceProvider, BridgeProviderBehaviour>,
      public PlayerDataBridgeConnector {
public:
    void GetTotalRentPerHour(bool isSynchronous, std::function<void(float)> done) override {
        WithMetrics(isSynchronous, [done](const Metrics& cities) {
            // Sums over every city in the table: rents of 100 and 250 give 350, and an empty table
            // gives 0.
            float total = 0;
            for (const auto& [city, figures] : cities) total += figures.hourlyCurrencyProduction;
            done(total);
        });
    }

    void GetCityRentPerHour(bool isSynchronous, CityType city, std::function<void(float)> done) override {
        WithMetrics(isSynchronous, [city, done](const Metrics& cities) {
            const auto found = cities.find(CityTypeToUniqueId(city));
            // A city without a row is logged and answered with 0, so the asker still gets its
            // callback.
            if (found != cities.end()) return done(found->second.hourlyCurrencyProduction);
            DebugTools::LogError("cityType ({0}) not implemented in metrics", EnumName(city));
            done(0);
        });
    }

    void GetCurrentCityType(bool isSynchronous, std::function<void(CityType)> done) override {
        Ask(GetSessionGameDataRequest{}, isSynchronous,
            [done](const auto& session) { done(UniqueIdToCityType(UniqueId(session.sessionId))); });
    }

    void GetCityLevel(bool isSynchronous, CityType city, std::function<void(int)> done) override {
        Ask(CityLevelAndWealthRequest{.cityId = CityTypeToUniqueId(city)}, isSynchronous,
            [done](const auto& response) { done(response.level); });
    }

    // Ends the life of the shared table, so the next rent question after an update asks the game
    // again.
    void OnUpdate() override { recentMetrics.reset(); }

private:
    using Metrics = OrderedMap<UniqueId, CityMetricsData>;

    void SetupCommunicatorCallback() override {
        ExpectAnswers<GetSessionGameDataResponse>();
        ExpectAnswers<CityLevelAndWealthResponse>();
        ExpectAnswers<GetAllCityMetricsResponse>();
    }

    // One request serves all who ask while it is under way, and until the next update.
    void WithMetrics(bool isSynchronous, std::function<void(const Metrics&)> use) {
        if (recentMetrics) return use(*recentMetrics);
        // Queued before the request goes out, so that an answer arriving within Ask already finds
        // it in the list.
        waitingForMetrics.push_back(std::move(use));
        // With three askers in a row, the first sends the request and the other two only wait. The
        // first one's isSynchronous therefore holds for all three.
        if (waitingForMetrics.size() > 1) return;
        Ask(GetAllCityMetricsRequest{}, isSynchronous, [this](const auto& response) {
            // Stored before the waiting callbacks run, so one that asks again is served from here.
            // The list is emptied first too, so the size check above starts afresh for the next
            // request.
            recentMetrics = response.cityMetricsData;
            for (const auto& waiting : std::exchange(waitingForMetrics, {}))
                waiting(response.cityMetricsData);
        });
    }

    std::optional<Metrics> recentMetrics;
    std::vector<std::function<void(const Metrics&)>> waitingForMetrics;
};

}  // namespace

std::unique_ptr<ICoreItem> MakePlayerDataBridgeConnector() {
    return std::make_unique<VelmoraPlayerDataBridgeConnector>();
}

}  // namespace Velmora
