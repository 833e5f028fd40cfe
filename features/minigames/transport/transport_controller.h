/*
 * Declares a timed game in which vehicles slide on a board. The board holds where they stand, the
 * spawner shows them and the level generator supplies the level. The state of a drag is kept in
 * one optional value and the exit animation in a routine handle, apart from the board.
 */
#pragma once

#include "features/minigames/core/base_minigame_facade.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/transport/transport_level_data.h"
#include "features/minigames/transport/vehicle_spawner.h"

namespace Velmora {

class Button;
class ParticleSystemWrapper;

class TransportMiniGameSave : public BasicMinigameSave {};
class TransportMiniGameFacade : public MinigameFacadeFor<TransportMiniGameSave> {};
using TransportLevelGenerator = LevelDataGenerator<TransportLevelData>;

// Drags the vehicles with the first finger, and drives the player's car off.
class TransportMiniGameController : public TimedGameController {
public:
    TransportLevelGenerator& Levels() override { return transportLevelGenerator; }
    const TransportMiniGameBoard& Board() const { return board; }
    // Hands out a spawner that can be changed even from a const controller, as only the reference
    // is const. The reference must be set before the call.
    VehicleSpawner& Spawner() const { return *vehicleSpawner; }

    static void Describe(Description& game);

private:
    // The vehicle and both points have no defaults, so a drag must be given them when it is made.
    struct Drag {
        char vehicle;
        Vector2 start, lastTouchPosition;
        bool hasBumped = false;
    };

    void OnInitialized() override;
    double BuildLevel() override;
    void OnTick(double seconds) override;
    void OnStateChanged(PlayState previous) override;

    void StartDrag(const Vector2& screenPoint);
    void DragTo(const Vector2& screenPoint);
    void EndDrag();
    void Undo();
    void ShowBoard();
    Vector2 OnBoard(const Vector2& screenPoint) const;
    Routine PlayVehicleExitAnimation();

    Ref<VehicleSpawner> vehicleSpawner;
    Ref<Button> undoButton;
    Ref<ParticleSystemWrapper> exitEffect;
    float maximumAngleThreshold = 10;  // degrees between the finger's way and the vehicle's line

    TransportLevelGenerator transportLevelGenerator;
    TransportMiniGameBoard board;
    // Empty means that no vehicle is held, so no character has to be reserved for that.
    std::optional<Drag> drag;
    RoutineHandle exitRoutine;
};

}  // namespace Velmora
