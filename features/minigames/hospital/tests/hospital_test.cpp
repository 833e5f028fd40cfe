/*
 * Checks the ward's rules on a small level of its own, and the shipped levels by simulating a
 * perfect player without any scene. ScoreInTime serves both the check that levels can be won and
 * the fuzzer.
 */
#include "features/minigames/hospital/hospital_controller.h"
#include "features/minigames/tests/level_checks.h"

namespace Velmora {
namespace {

// Of a player who misses nobody, at ten points a patient.
int ScoreInTime(const HospitalLevelData& level) {
    HospitalWard ward;
    ward.Start(level, 7);
    int score = 0;
    // Ten ticks of 0.1 make a second, and at most 200 seconds are simulated, so a huge time limit
    // cannot stall the fuzzer.
    for (int tick = 0; tick < std::min(level.timeLimit, 200) * 10; ++tick)
        score += 10 * ward.Advance(0.1).hasSpawned;
    return score;
}

TEST(HospitalWard, ACrossedSymbolBelongsBehindEveryOtherDoorAndASortedPatientKeepsItsPlace) {
    for (const float odds : {0.0f, 100.0f}) {
        HospitalWard ward;
        ward.Start({.numberOfDoors = 3,
                    .maximumNumberOfPatients = 1,
                    .patientLifespan = 4,
                    .spawnRate = 1,
                    .oddsForNotSymbol = odds},
                   1);
        ASSERT_TRUE(ward.Advance(0.1).hasSpawned);
        for (int door = 0; door < 3; ++door)
            EXPECT_EQ(ward.Belongs(0, door),
                      (ward.Doors()[door] == ward.Patients()[0].symbol) == (odds == 0));
        ward.Sort(0, 0);
        // The patient has walked 2.1 of 4 seconds and holds the only place. The next step takes it
        // past 4, but the attempt to spawn comes before it leaves, so its successor arrives one
        // step later.
        EXPECT_FALSE(ward.Advance(2).hasSpawned);
        EXPECT_TRUE(ward.Advance(2).hasLeft);
        EXPECT_TRUE(ward.Advance(1).hasSpawned);
    }
}

TEST(HospitalLevels, EachCanBeWonInItsTime) {
    for (const HospitalLevelData& level : ShippedLevels<HospitalLevelData>("HospitalGame"))
        EXPECT_GT(ScoreInTime(level), level.scoreToReach * 1.25) << level.levelID;
}

TEST(HospitalLevels, SurviveTheFuzzer) {
    FuzzLevels<HospitalLevelData>("HospitalGame", [](const HospitalLevelData& level) { ScoreInTime(level); });
}

}  // namespace
}  // namespace Velmora
