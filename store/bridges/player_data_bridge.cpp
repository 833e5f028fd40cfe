/*
 * Asks the connector for the player's figures, singly or as a full snapshot. Read gathers the
 * city, three levels and two rents in a snapshot of its own and replaces latest only when all have
 * arrived. ReadLevel serves both the single questions and Read, and writes each level into latest
 * right away. Without a connector, questions stay unanswered, except the rent of no city, which is
 * 0.
 */
#include "store/bridges/player_data_bridge.h"

#include "core/tasks/scenario.h"
#include "core/util/safe_invoke.h"

namespace Velmora {

void PlayerDataBridge::GetTotalRentPerHour(std::function<void(float)> done) {
    if (bridgeConnector) bridgeConnector->GetTotalRentPerHour(false, std::move(done));
}

void PlayerDataBridge::GetCityRentPerHour(CityType city, std::function<void(float)> done) {
    if (city == CityType::None) return done(0);
    if (bridgeConnector) bridgeConnector->GetCityRentPerHour(false, city, std::move(done));
}

void PlayerDataBridge::GetTotalRentPerHourCurrentCity(std::function<void(float)> done) {
    GetCurrentCityType([this, done](CityType city) { GetCityRentPerHour(city, done); });
}

void PlayerDataBridge::GetCurrentCityType(std::function<void(CityType)> done) {
    if (bridgeConnector) bridgeConnector->GetCurrentCityType(false, std::move(done));
}

void PlayerDataBridge::GetCityLevel(CityType city, std::function<void(CityType, int)> done) {
    ReadLevel(false, city, [city, done](int level) { done(city, level); });
}

void PlayerDataBridge::GetCurrentCityLevel(std::function<void(int)> done) {
    GetCurrentCityType([this, done](CityType city) {
        // Outside of the cities there is no level to ask for.
        if (city == CityType::None) return done(0);
        ReadLevel(false, city, done);
    });
}

void PlayerDataBridge::ReadLevel(bool isSynchronous, CityType city, std::function<void(int)> done) {
    if (!bridgeConnector) return;
    bridgeConnector->GetCityLevel(isSynchronous, city, [this, city, done](int level) {
        // Stored before done is called, so done can already read the new level from latest.
        latest.cityLevels[city] = level;
        done(level);
    });
}

// One question after the other. A connector that is gone answers nothing, so the chain ends with it.
void PlayerDataBridge::Read(bool isSynchronous, OnSnapshot done) {
    if (!bridgeConnector) return;
    const auto reading = std::make_shared<PlayerDataSnapshot>();
    // The callback holds reading as well as the reference to its field, so the field lives until
    // the answer is written. The value goes in before Resolve, since a later step may depend on
    // it: the city's rent needs currentCity.
    const auto into = [reading](auto& field, const ScenarioTask& task) {
        return [reading, &field, task](auto answer) {
            field = answer;
            task.Resolve();
        };
    };

    const Scenario steps;
    steps.Then([=, this](ScenarioTask task) {
        bridgeConnector->GetCurrentCityType(isSynchronous, into(reading->currentCity, task));
    });
    for (const CityType city : {CityType::AtlanticCity, CityType::Paris, CityType::London}) {
        steps.Then([=, this](ScenarioTask task) {
            ReadLevel(isSynchronous, city, into(reading->cityLevels[city], task));
        });
    }
    steps.Then([=, this](ScenarioTask task) {
        // The step must still be resolved, or the total and done would never be reached; the rent
        // stays 0.
        if (reading->currentCity == CityType::None) return task.Resolve();
        bridgeConnector->GetCityRentPerHour(isSynchronous, reading->currentCity,
                                            into(reading->rentPerHourCurrentCity, task));
    });
    steps.Then([=, this](ScenarioTask task) {
        bridgeConnector->GetTotalRentPerHour(isSynchronous, into(reading->rentPerHourTotal, task));
    });
    steps.OnComplete([this, reading, done] {
        reading->ready = true;
        latest = *reading;
        SafeInvoke(done, *reading);
    });
    steps.Execute();
}

}  // namespace Velmora
