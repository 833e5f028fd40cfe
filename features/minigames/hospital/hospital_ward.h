#pragma once

#include <string>
#include <vector>

#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

enum class HospitalSymbol { Car, Cat, Dog, Duck, Hat };

struct HospitalLevelData {
    static constexpr int MostDoors = 5;

    Difficulties difficulty = Difficulties::Easy;
    std::string levelID;
    int numberOfDoors = 0, maximumNumberOfPatients = 0, scoreToReach = 0, timeLimit = 0;
    float patientLifespan = 0;   // seconds to cross the screen
    float spawnRate = 0;         // seconds between two attempts
    float oddsForNotSymbol = 0;  // percent

    Difficulties Difficulty() const { return difficulty; }
    std::string Problem() const;

    static void Describe(Description& level);
};

// The rules: patients cross the room, and each belongs behind the door with its symbol, or, when that is crossed
// out, behind any other.
class HospitalWard {
public:
    struct Patient {
        bool isWalking = false;
        bool isSorted = false;  // it walks on unseen, and still takes up a place
        HospitalSymbol symbol = HospitalSymbol::Car;
        bool hasCrossedSymbol = false;
        double walked = 0;  // from 0 to 1
        int visit = 0;      // tells one patient from the next with the same figure
    };
    struct News {
        bool hasSpawned = false, hasLeft = false;
    };

    // There is one patient for each figure, and the figures take turns.
    void Start(const HospitalLevelData& newLevel, int figures);
    News Advance(double seconds);
    bool Belongs(int patient, int door) const;
    bool Sort(int patient, int door);  // returns whether that was right

    const std::vector<HospitalSymbol>& Doors() const { return currentLevelSymbols; }
    const std::vector<Patient>& Patients() const { return patients; }
    bool WalksToTheRight() const { return startsLeft; }

private:
    bool TrySpawn();

    HospitalLevelData level;
    std::vector<HospitalSymbol> currentLevelSymbols;
    std::vector<Patient> patients;
    double currentPatientSpawnTimer = 0;
    int currentPatientIndex = 0, visits = 0;
    bool startsLeft = true;
};

}  // namespace Velmora
