/*
 * Turns touches into moves on the board and shows the result. OnTick follows the first touch:
 * StartDrag picks the vehicle, DragTo slides its display by fractions of a slot, and EndDrag
 * rounds that place and gives it to the board, which holds the true state. ShowBoard then brings
 * the displays and the undo button in line with the board. A car that leaves starts the exit
 * animation instead, and the win is shown when that ends.
 */
#include "features/minigames/transport/transport_controller.h"

#include "core/log/debug_tools.h"
#include "engine/ui/control.h"
#include "features/minigames/core/minigame_facade.h"
#include "features/minigames/kit/board_effects.h"

namespace Velmora {

namespace {
constexpr double PLAYER_VEHICLE_EXIT_ANIMATION_DURATION = 1;
constexpr char Player = TransportMiniGameBoard::PLAYER_VEHICLE_ID;

[[maybe_unused]] std::string MatrixOf(const TransportMiniGameBoard& board) {
    std::string matrix = "<color=green>[TRANSPORT MATRIX]</color>";
    // Starts a new line for each row, so the row oooBoo reads as | o | o | o | B | o | o.
    for (std::size_t slot = 0; slot < board.Map().size(); ++slot) {
        if (slot % TransportMiniGameBoard::MAP_SIZE == 0) matrix += '\n';
        matrix += " | " + board.Map().substr(slot, 1);
    }
    return matrix;
}
}  // namespace

void TransportMiniGameController::OnInitialized() {
    undoButton->clicked.Add(this, &TransportMiniGameController::Undo);
}

double TransportMiniGameController::BuildLevel() {
    const TransportLevelData& level = transportLevelGenerator.Level();
    // Left running, the animation would push the new level's car off the board and show a win.
    exitRoutine.Stop();
    drag.reset();
    board = TransportMiniGameBoard(level.gridData);
    DEV_LOG(MatrixOf(board));
    vehicleSpawner->SpawnVehicles(board);
    // A new board has no moves to revert, so this also switches the undo button off.
    ShowBoard();
    DEV_LOG(Format("[TRANSPORT MINI GAME] Starting Level {0}", level.levelId));
    return level.countdownDuration;
}

void TransportMiniGameController::ShowBoard() {
    vehicleSpawner->ShowPlaces(board);
    undoButton->SetInteractable(board.CanRevert());
}

void TransportMiniGameController::Undo() {
    // During a drag ShowBoard would pull the vehicle from under the finger.
    if (!IsRunning() || drag) return;
    PlaySound("Evt_CP_PUBT_Undo");
    board.RevertLastPlayerAction();
    ShowBoard();
}

// The end of the finger's drag would be missed meanwhile.
void TransportMiniGameController::OnStateChanged(PlayState) {
    // The board hasn't heard of the unfinished drag, so this puts the vehicle back where it was
    // picked up.
    if (!IsRunning() && std::exchange(drag, std::nullopt)) ShowBoard();
}

void TransportMiniGameController::OnTick(double) {
    const std::vector<Touch>& touches = Application::Current().Get<Input>().Touches();
    if (touches.empty()) return;
    const Touch& touch = touches.front();
    if (!drag && touch.phase == TouchPhase::Began) StartDrag(touch.position);
    if (drag && touch.phase == TouchPhase::Moved) DragTo(touch.position);
    if (drag && !touch.IsDown()) EndDrag();
}

Vector2 TransportMiniGameController::OnBoard(const Vector2& screenPoint) const {
    const UiRect& origin = vehicleSpawner->Origin();
    Vector2 local{0, 0};
    origin.ScreenToLocal(screenPoint, origin.EventCamera(), local);
    // Measured in slots, so that distances along a line can be added to places.
    return local / vehicleSpawner->SlotSize();
}

void TransportMiniGameController::StartDrag(const Vector2& screenPoint) {
    const UiHit hit = Application::Current().Get<PointerEvents>().TopHitAt(screenPoint);
    const Ref<VehicleDisplay> vehicle = hit.object ? hit.object->GetAbove<VehicleDisplay>() : nullptr;
    // Without a drag the later moves of this finger are ignored.
    if (!vehicle) return;
    PlaySound("Evt_CP_PUBT_PickUp");
    drag = Drag{vehicle->vehicleId, OnBoard(screenPoint), OnBoard(screenPoint)};
}

void TransportMiniGameController::DragTo(const Vector2& screenPoint) {
    const Vector2 point = OnBoard(screenPoint), way = point - drag->start;
    // The vertical axis points down, since rows grow downwards while y grows upwards.
    const Vector2 axis = board.Find(drag->vehicle)->isVertical ? Vector2(0, -1) : Vector2(1, 0);
    // Compares the whole way since the start of the drag with the line. At a threshold of 30
    // degrees, a way of 2 slots has to go at least 1.73 along it. The return leaves
    // lastTouchPosition alone, so the next accepted move makes up for the skipped part.
    if (std::abs(glm::dot(way, axis)) < glm::length(way) * std::cos(glm::radians(maximumAngleThreshold)))
        return;
    const float wanted = vehicleSpawner->PlaceOf(drag->vehicle) +
                         glm::dot(point - std::exchange(drag->lastTouchPosition, point), axis);
    const auto [least, most] = board.GetDragBounds(drag->vehicle);
    const float place = std::clamp<float>(wanted, least, most);
    vehicleSpawner->SetPlace(drag->vehicle, place);
    // The sound comes once a drag, however often the finger pushes against the end.
    if (place != wanted && !std::exchange(drag->hasBumped, true)) PlaySound("Evt_CP_PUBT_InvalidTile");
}

void TransportMiniGameController::EndDrag() {
    const char vehicle = std::exchange(drag, std::nullopt)->vehicle;
    PlaySound("Evt_CP_PUBT_Drop");
    // Rounds to the nearest slot. By default a half goes to the even one, so 1.5 and 2.5 both give
    // 2.
    const int place = static_cast<int>(std::nearbyint(vehicleSpawner->PlaceOf(vehicle)));
    if (board.RegisterPlayerAction(vehicle, place) != TransportMiniGameBoard::Outcome::Left) {
        minigameFacade->PlaySound("Evt_CP_PUBT_Drop");  // once more, as it snaps into its slot
        return ShowBoard();
    }
    // The board keeps the slots of a car that leaves, so ShowBoard would set it back inside. The
    // animation goes on from the place where the finger let go.
    PlaySound("Evt_CP_PUBT_Completed");
    Solve();
    exitRoutine = StartRoutine(*this, PlayVehicleExitAnimation());
}

Routine TransportMiniGameController::PlayVehicleExitAnimation() {
    exitEffect->PlayAt(vehicleSpawner->GetVehicleDisplay(Player).GetTransform().Position());
    const float start = vehicleSpawner->PlaceOf(Player);
    for (double elapsed = 0; elapsed < PLAYER_VEHICLE_EXIT_ANIMATION_DURATION; co_await NextFrame()) {
        elapsed += Application::Current().GetClock().DeltaTime();
        // The min keeps a long last frame from carrying the car more than 2 slots past its start.
        vehicleSpawner->SetPlace(Player,
                                 start + 2 * std::min(1.0, elapsed / PLAYER_VEHICLE_EXIT_ANIMATION_DURATION));
    }
    DEV_LOG("[TRANSPORT MINI GAME] Victory !");
    ShowWin();
}

void TransportMiniGameController::Describe(Description& game) {
    using Self = TransportMiniGameController;
    TimedGameController::Describe(game);
    game.Add<&Self::vehicleSpawner, &Self::undoButton, &Self::exitEffect, &Self::maximumAngleThreshold>();
}

}  // namespace Velmora
