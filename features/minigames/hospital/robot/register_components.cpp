/*
 * Plays the hospital game for the robot, carrying one patient at a time to the first door that
 * accepts it, until the game stops running.
 */
#include "features/minigames/hospital/hospital_controller.h"
#include "features/minigames/kit/robot/minigame_robot.h"

namespace Velmora {

namespace {

void PlayHospital(MinigameHands& hands, HospitalController& game) {
    const HospitalWard& ward = game.Ward();
    for (; game.IsRunning(); hands.robot.NextFrame()) {
        const auto found = std::ranges::find_if(ward.Patients(), [](const HospitalWard::Patient& patient) {
            return patient.isWalking && !patient.isSorted && patient.walked > 0.2 && patient.walked < 0.7;
        });
        // The loop header still waits for the next frame here, so an empty room does not spin.
        if (found == ward.Patients().end()) continue;
        const int patient = static_cast<int>(found - ward.Patients().begin());
        // This ends because a patient's symbol is always on some door, and a crossed one has
        // another door.
        int door = 0;
        while (!ward.Belongs(patient, door)) ++door;
        hands.robot.Press(MinigameHands::PointOf(game.PatientAt(patient)));
        hands.robot.MoveTo(MinigameHands::PointOf(game.DoorAt(door)), 0.4);
        hands.robot.Lift();
    }
}

}  // namespace

void RegisterFeaturesMinigamesHospitalRobotComponents() {
    AddMinigamePlayer(PlayHospital);
}

}  // namespace Velmora
