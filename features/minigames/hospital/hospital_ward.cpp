/*
 * Runs the rules of the ward without drawing anything. Start deals the doors their symbols and
 * empties the room; after that Advance moves time on, lets patients in through TrySpawn and
 * retires those who have crossed. Belongs and Sort take a patient and a door by index, so Start
 * has to come before them.
 */
#include "features/minigames/hospital/hospital_ward.h"

#include "engine/maths/random.h"
#include "features/minigames/core/level_reading.h"

namespace Velmora {

std::string HospitalLevelData::Problem() const {
    // The first value out of range is the one reported. Two doors is the least, because with one a
    // crossed symbol would have nowhere to go.
    for (const std::string& problem :
         {OutOfRange("numberOfDoors", numberOfDoors, 2, MostDoors),
          OutOfRange("maximumNumberOfPatients", maximumNumberOfPatients, 1, 100),
          OutOfRange("scoreToReach", scoreToReach, 1, 1'000'000),
          OutOfRange("patientLifespan", patientLifespan, 0.5, LongestLevelSeconds),
          OutOfRange("spawnRate", spawnRate, 0.05, LongestLevelSeconds),
          OutOfRange("oddsForNotSymbol", oddsForNotSymbol, 0, 100)}) {
        if (!problem.empty()) return problem;
    }
    return OutOfRange("timeLimit", timeLimit, 1, LongestLevelSeconds);
}

void HospitalLevelData::Describe(Description& level) {
    using Self = HospitalLevelData;
    level.Add<&Self::difficulty, &Self::levelID, &Self::numberOfDoors, &Self::maximumNumberOfPatients,
              &Self::scoreToReach, &Self::timeLimit, &Self::patientLifespan, &Self::spawnRate,
              &Self::oddsForNotSymbol>();
}

void HospitalWard::Start(const HospitalLevelData& newLevel, int figures) {
    Random& random = SharedRandom();
    level = newLevel;
    patients.assign(figures, {});
    currentPatientIndex = random.Range(0, figures);
    using enum HospitalSymbol;
    std::vector symbols{Car, Cat, Dog, Duck, Hat};
    currentLevelSymbols.clear();
    // Each symbol drawn is removed, so no two doors share one. There are five to draw from, which
    // is why MostDoors must not exceed that.
    while (std::ssize(currentLevelSymbols) < level.numberOfDoors) {
        const auto drawn = symbols.begin() + random.Range(0, static_cast<int>(symbols.size()));
        currentLevelSymbols.push_back(*drawn);
        symbols.erase(drawn);
    }
    startsLeft = random.Range(0, 2) == 0;
    currentPatientSpawnTimer = 0;
}

HospitalWard::News HospitalWard::Advance(double seconds) {
    News news;
    if ((currentPatientSpawnTimer -= seconds) <= 0) {
        news.hasSpawned = TrySpawn();
        // A refused attempt also waits a full spawnRate. Start leaves the timer at zero, so the
        // first step of time already makes an attempt.
        currentPatientSpawnTimer = level.spawnRate;
    }
    for (Patient& patient : patients) {
        if (!patient.isWalking || (patient.walked += seconds / level.patientLifespan) <= 1) continue;
        patient.isWalking = false;
        news.hasLeft = true;
    }
    return news;
}

bool HospitalWard::TrySpawn() {
    if (std::ranges::count(patients, true, &Patient::isWalking) >= level.maximumNumberOfPatients)
        return false;
    const bool isCrossed = SharedRandom().Range(0, 100) < level.oddsForNotSymbol;
    const HospitalSymbol symbol = currentLevelSymbols[SharedRandom().Range(0, level.numberOfDoors)];
    currentPatientIndex = (currentPatientIndex + 1) % std::ssize(patients);
    // Start does not reset visits, so numbers keep rising from one level to the next.
    patients[currentPatientIndex] = {
        .isWalking = true, .symbol = symbol, .hasCrossedSymbol = isCrossed, .visit = ++visits};
    return true;
}

bool HospitalWard::Belongs(int patient, int door) const {
    // For a crossed Cat, the Cat door gives true != true, which is wrong, and the Dog door false
    // != true, which is right.
    return (patients.at(patient).symbol == currentLevelSymbols.at(door)) !=
           patients.at(patient).hasCrossedSymbol;
}

bool HospitalWard::Sort(int patient, int door) {
    patients.at(patient).isSorted = true;
    return Belongs(patient, door);
}

}  // namespace Velmora
