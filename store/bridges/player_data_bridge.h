/*
 * Holds the player's figures for the store and offers them in two ways: at once from the last
 * snapshot, or fresh from the game through a callback. Full readings and questions about a level
 * update latest; the questions about rent and the current city leave it as it is.
 */
#pragma once

#include "engine/base/ordered_map.h"
#include "store/bridges/bridge.h"
#include "store/database/store_enums.h"

namespace Velmora {

// The figures of the player's progress that the store's rules depend on.
struct PlayerDataSnapshot {
    CityType currentCity = CityType::None;  // None outside of the three cities
    OrderedMap<CityType, int> cityLevels;
    float rentPerHourTotal = 0;
    float rentPerHourCurrentCity = 0;
    // Set once a full reading is complete; until then the other fields may still be defaults,
    // though single levels can have arrived.
    bool ready = false;

    // With Paris as currentCity and a level of 4 stored for it, this gives 4. A city without an
    // entry gives 0.
    int CurrentCityLevel() const { return cityLevels.contains(currentCity) ? cityLevels.at(currentCity) : 0; }
};

class PlayerDataBridgeConnector : public BridgeConnector {
public:
    virtual void GetTotalRentPerHour(bool isSynchronous, std::function<void(float)> done) = 0;
    virtual void GetCityRentPerHour(bool isSynchronous, CityType city, std::function<void(float)> done) = 0;
    virtual void GetCurrentCityType(bool isSynchronous, std::function<void(CityType)> done) = 0;
    virtual void GetCityLevel(bool isSynchronous, CityType city, std::function<void(int)> done) = 0;
};

class PlayerDataBridge : public Bridge<PlayerDataBridge, PlayerDataBridgeConnector> {
public:
    using OnSnapshot = std::function<void(const PlayerDataSnapshot&)>;

    // Of the last full reading, with the levels that were asked for since.
    static const PlayerDataSnapshot& LatestPlayerDataSnapshot() { return Instance().latest; }
    void GetPlayerDataSnapshot(OnSnapshot done) { Read(false, std::move(done)); }
    void GetPlayerDataSnapshotSynchronous(OnSnapshot done) { Read(true, std::move(done)); }

    void GetTotalRentPerHour(std::function<void(float)> done);
    void GetCityRentPerHour(CityType city, std::function<void(float)> done);
    void GetTotalRentPerHourCurrentCity(std::function<void(float)> done);
    void GetCurrentCityType(std::function<void(CityType)> done);
    // done gets the city back too, so one callback can serve several cities.
    void GetCityLevel(CityType city, std::function<void(CityType, int)> done);
    void GetCurrentCityLevel(std::function<void(int)> done);

private:
    void Read(bool isSynchronous, OnSnapshot done);
    void ReadLevel(bool isSynchronous, CityType city, std::function<void(int)> done);

    PlayerDataSnapshot latest;
};

}  // namespace Velmora
