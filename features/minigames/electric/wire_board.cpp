/*
 * Draws the puzzle's tiles, sparks and lit bulbs, and turns the finger's presses, moves and lifts
 * into slides. Build must come first, as it supplies the puzzle and the game that the handlers
 * use. A press picks a movable tile, moves let it lean or slide on towards the finger, and a lift
 * either settles it or makes one last slide. Slides go through OnTileDragFinished, which updates
 * the puzzle, the picture, the sounds and the win.
 */
#include "features/minigames/electric/wire_board.h"

#include "engine/animation/object_tweens.h"
#include "engine/assets/template.h"
#include "engine/ui/field_kinds.h"
#include "features/minigames/electric/wire_tile.h"
#include "features/minigames/kit/board_effects.h"
#include "features/minigames/kit/board_finger.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

using enum ElectricAudioEvents;

namespace {

constexpr float SlideSeconds = 0.12f;
constexpr float FollowDistance = WireTile::Size * 0.6f;  // more than half, so that no tile wavers on a border
constexpr float BlockedPlay = 10;                        // how far a tile yields where it can't go on

void Place(SceneObject& effect, const Vector2& place, const Vector2& heading = {0, 1}) {
    effect.GetTransform().SetLocalPosition({place, 0});
    // Turns the effect's upward axis to the heading: up gives 0 degrees, and east (1, 0) gives
    // -90.
    effect.GetTransform().SetLocalAngles({0, 0, glm::degrees(std::atan2(-heading.x, heading.y))});
    effect.SetActive(true);
}

}  // namespace

Vector2 WireBoard::PlaceOf(int cell) {
    const Vector2 fromCorner(cell % WirePuzzle::WIDTH, -(cell / WirePuzzle::WIDTH));
    // Centres the grid on the origin: cell 0 lies at (-2.5, 1.5) tile sizes and cell 7 at (-1.5,
    // 0.5).
    return (fromCorner + Vector2(1 - WirePuzzle::WIDTH, WirePuzzle::HEIGHT - 1) / 2.0f) * WireTile::Size;
}

void WireBoard::OnCreated() {
    for (Piece& piece : pieces) piece.picture = tileTemplate->Instantiate(&*tiles).Get<WireTile>();
    sparksPool = SceneObjectPool(sparksTemplate, *effects);
    bulbLitPool = SceneObjectPool(bulbLitTemplate, *effects);
    finger->onPressed.Add(this, &WireBoard::OnPressed);
    finger->onMoved.Add(this, &WireBoard::OnMoved);
    finger->onLifted.Add(this, &WireBoard::OnLifted);
}

void WireBoard::Build(WirePuzzle& shown, TimedGameController& owner) {
    // The board keeps a pointer, so the puzzle must outlive its use here.
    puzzle = &shown;
    game = &owner;
    draggedCell.reset();
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        Piece& piece = PieceAt(cell);
        // A slide still running from earlier would pull the picture away from its new place.
        piece.motion.Kill();
        piece.picture->GetTransform().SetLocalPosition({PlaceOf(cell), 0});
        // A bulb's light falls on its neighbours.
        if (puzzle->At(cell).tileType == ElectricTileType::End) piece.picture->Object().SetLastSibling();
    }
    ShowPower();
}

void WireBoard::ShowPower() {
    // Effects are handed out anew after each change, so those of the last state have to go back
    // first.
    sparksPool.Reset();
    bulbLitPool.Reset();
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        const WirePuzzle::Tile& tile = puzzle->At(cell);
        PieceAt(cell).picture->Show(tile);
        if (tile.tileType == ElectricTileType::End && tile.IsLit())
            Place(bulbLitPool.Acquire(), PlaceOf(cell));
    }
    for (const auto& [cell, direction] : puzzle->Sparks()) {
        const Vector2 out = ScreenVectorOf(direction);
        Place(sparksPool.Acquire(), PlaceOf(cell) + out * (WireTile::Size / 2), out);
    }
}

void WireBoard::OnPressed(Vector2 place) {
    // Settles a tile that is still held, even if the game no longer runs and the new press is
    // ignored.
    CancelDrag();
    if (!game || !game->IsRunning()) return;
    startPosition = place;
    hasFollowed = false;
    for (int cell = 0; cell < WirePuzzle::CellCount; ++cell) {
        const Rect area{PlaceOf(cell) - WireTile::Size / 2, Vector2(WireTile::Size)};
        if (area.Contains(place) && puzzle->At(cell).tileType == ElectricTileType::Movable)
            draggedCell = cell;
    }
}

// A held tile goes along with the finger, square by square.
void WireBoard::OnMoved(Vector2 place) {
    // One move of the finger can cover several squares. The held cell is tested again after each
    // slide, so a CancelDrag in between ends the loop.
    while (draggedCell) {
        const std::optional<WireDirection> direction = HeadingOf(place - startPosition);
        if (!direction) return;
        const WirePuzzle::Edge move{*draggedCell, *direction};
        const Vector2 along = ScreenVectorOf(*direction);
        const float distance = glm::dot(place - startPosition, along);
        if (distance < FollowDistance || !puzzle->CanSlide(move)) return Lean(move, distance);
        draggedCell = WirePuzzle::Beyond(move);
        // The hold moves on with the tile. A finger 1.5 squares along causes one slide and leaves
        // 0.5, which is below the 0.6 needed for the next, so the tile leans by half a square.
        startPosition += along * WireTile::Size;
        hasFollowed = true;
        OnTileDragFinished(move);
    }
}

// On its way a tile also turns corners that the finger has overshot.
std::optional<WireDirection> WireBoard::HeadingOf(const Vector2& drag) const {
    const std::optional<WireDirection> direction = GetDragDirection(drag, 0);
    if (!hasFollowed || !direction || puzzle->CanSlide({*draggedCell, *direction})) return direction;
    const Vector2 along = ScreenVectorOf(*direction);
    // Taking away the blocked part leaves the sideways part. With the tile on 15, a bolt on 16 and
    // the finger on 11, the drag is two squares east and one north; east is blocked, so the tile
    // goes north to 9.
    const std::optional<WireDirection> aside = GetDragDirection(drag - along * glm::dot(drag, along), 0);
    return aside && puzzle->CanSlide({*draggedCell, *aside}) ? aside : direction;
}

void WireBoard::Lean(const WirePuzzle::Edge& move, float distance) {
    // A blocked tile yields by at most BlockedPlay. A free one goes the whole distance, which
    // OnMoved keeps below FollowDistance.
    const float room = (puzzle->CanSlide(move) ? WireTile::Size : 0) + BlockedPlay;
    Piece& piece = PieceAt(move.cell);
    // Ends the settling that a slide may just have started, or it would compete with the finger.
    piece.motion.Kill();
    const Vector2 offset = ScreenVectorOf(move.direction) * std::min(distance, room);
    piece.picture->GetTransform().SetLocalPosition({PlaceOf(move.cell) + offset, 0});
}

void WireBoard::OnLifted(Vector2 place) {
    if (!draggedCell) return;
    // Kept aside because CancelDrag clears it.
    const int cell = *draggedCell;
    CancelDrag();
    // The tile has already gone along with the finger, so the rest of the drag must not slide it
    // once more.
    if (hasFollowed) return;
    if (const auto direction = GetDragDirection(place - startPosition, dragThreshold))
        OnTileDragFinished({cell, *direction});
}

void WireBoard::CancelDrag() {
    // The cell is cleared before the tile glides back to its square.
    if (draggedCell) Settle(*std::exchange(draggedCell, std::nullopt));
}

void WireBoard::Settle(int cell) {
    Piece& piece = PieceAt(cell);
    piece.motion.Kill();
    piece.motion =
        MoveLocallyTo(piece.picture->Object(), {PlaceOf(cell), 0}, SlideSeconds).SetEase(Ease::OutQuad);
}

void WireBoard::OnTileDragFinished(const WirePuzzle::Edge& move) {
    if (!puzzle->Slide(move)) {
        Place(movementNotAllowed->Object(), PlaceOf(move.cell));
        movementNotAllowed->PlayAll();
        return game->PlaySound(Evt_CP_ELEC_SlideWrongWire);
    }
    const int target = *WirePuzzle::Beyond(move);
    // The tile is in the target cell by now, and its picture is found there by identity. The
    // hole's picture stays behind, which doesn't show because holes paint nothing.
    Settle(target);
    Place(tileMoved->Object(), PlaceOf(move.cell), ScreenVectorOf(move.direction));
    tileMoved->PlayAll();
    ShowPower();
    game->PlaySound(Evt_CP_ELEC_SlideWire);
    // Depends on the moved tile alone, whatever the slide did to the power elsewhere.
    game->PlaySound(puzzle->At(target).IsLit() ? Evt_CP_ELEC_ElectricityGoes : Evt_CP_ELEC_ElectricityStops);
    if (!puzzle->IsSolved()) return;
    game->PlaySound(Evt_CP_ELEC_CircuitClosed);
    game->Win();
}

void WireBoard::Describe(Description& board) {
    using Self = WireBoard;
    board.Add<&Self::finger, &Self::tiles, &Self::effects, &Self::tileTemplate, &Self::sparksTemplate,
              &Self::bulbLitTemplate, &Self::tileMoved, &Self::movementNotAllowed, &Self::dragThreshold>();
}

}  // namespace Velmora
