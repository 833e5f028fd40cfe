/*
 * Turns finger positions into cells of a RoutePuzzle and shows the outcome as pictures, effects
 * and sounds. Build must come first: it sets the puzzle, the game and the cell size that the
 * conversions between places and cells depend on, and gives each line a picture at the same index.
 * Presses and moves reach the puzzle only while the game runs. The puzzle then decides what
 * changed, ShowLines copies its state to the pictures, and a solved puzzle is reported to the
 * game.
 */
#include "features/minigames/police_station/route_board.h"

#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "features/minigames/kit/board_finger.h"
#include "features/minigames/kit/color_settings.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/police_station/street_map.h"

namespace Velmora {

using enum PoliceStationAudioEvents;

void RouteBoard::OnCreated() {
    linesPool = ComponentPool<RoutePicture>(lineTemplate, *routes);
    finger->onPressed.Add(this, &RouteBoard::OnPressed);
    finger->onMoved.Add(this, &RouteBoard::OnMoved);
    finger->onLifted.Add(this, [this](Vector2) { EndDrag(); });
    resetBoardButton->clicked.Add(this, &RouteBoard::ResetLines);
}

// The smaller of the two spacings wins, so cells stay square: a 900 by 500 rectangle with 6 by 4
// cells allows 150 and 125, so the spacing is 125 and the map 750 by 500.
void RouteBoard::Build(RoutePuzzle& shown, TimedGameController& owner) {
    puzzle = &shown;
    game = &owner;
    const Vector2 cells(puzzle->Size().x, puzzle->Size().y);
    const Vector2 room = Object().GetRect()->Size() / cells;
    spaceBetweenIndexes = std::min(room.x, room.y);
    map->Object().GetRect()->SetSize(cells * spaceBetweenIndexes);
    map->SetCellSize(spaceBetweenIndexes);

    linesPool.Reset();
    pictures.clear();
    for (const RoutePuzzle::Line& line : puzzle->Lines()) {
        // Until the push_back below, the number of pictures is the index of the current line, so
        // the colour has to be looked up and set before it.
        const ColorMatching& color = colorSettings->colors.at(pictures.size() + 1);
        puzzle->SetColor(static_cast<int>(pictures.size()), color.name);
        RoutePicture& picture = linesPool.Acquire();
        pictures.push_back(&picture);
        picture.Init(color.color, spaceBetweenIndexes, PlaceOf(line.goal1), PlaceOf(line.goal2));
        picture.Object().SetActive(true);
    }
}

// Places are measured from the centre with y upwards, while rows count downwards. With 6 by 4
// cells and a spacing of 100, cell (0, 0) lies at (-250, 150) and cell (5, 3) at (250, -150).
Vector2 RouteBoard::PlaceOf(const LevelPoint& cell) const {
    const LevelPoint& size = puzzle->Size();
    return Vector2(2 * cell.x + 1 - size.x, size.y - 2 * cell.y - 1) * (spaceBetweenIndexes / 2);
}

// The inverse of PlaceOf, rounded to the nearest cell: with the same numbers, (-40, 60) gives
// (2.1, -0.9), hence cell (2, 1). The result may lie off the board; the puzzle checks that itself.
LevelPoint RouteBoard::CellAt(const Vector2& place) const {
    const Vector2Int cell(glm::round((place - PlaceOf({0, 0})) / spaceBetweenIndexes));
    return {cell.x, -cell.y};
}

void RouteBoard::OnPressed(Vector2 place) {
    // Press changes the puzzle, so it stands last and isn't reached unless the game runs.
    if (!game || !game->IsRunning() || !puzzle->Press(CellAt(place))) return;
    game->PlaySound(Evt_CP_POLI_PickUp);
    ShowLines();
}

void RouteBoard::OnMoved(Vector2 place) {
    if (!game || !game->IsRunning()) return;
    const LevelPoint cell = CellAt(place);
    const RoutePuzzle::Step step = puzzle->MoveTo(cell);
    if (step.isRefused) game->PlaySound(Evt_CP_POLI_WrongPath);
    // A step that isn't extended has left all lines as they were, so there is nothing to redraw.
    if (!step.isExtended) return;
    ShowLines();
    game->PlaySound(Evt_CP_POLI_ProgressPath);
    if (step.cutLine) {
        ShowEffect(*cutVFX, cell);
        game->PlaySound(Evt_CP_POLI_CutPath);
    }
    if (step.completedLine) {
        // The line runs from one goal to the other, so its first point and the cell just reached
        // are its two ends.
        ShowEffect(*correctVFX, puzzle->Lines()[*step.completedLine].points.front());
        ShowEffect(*correctVFX, cell);
        game->PlaySound(Evt_CP_POLI_CompletedPath);
    }
    if (puzzle->IsSolved()) game->Win();
}

// Doesn't ask whether the game runs, so a line held when the time ends is still let go.
void RouteBoard::EndDrag() {
    if (!puzzle) return;
    puzzle->Lift();
    ShowLines();
}

void RouteBoard::ResetLines() {
    if (!game || !game->IsRunning()) return;
    puzzle->ResetCurrentLevel();
    ShowLines();
    game->PlaySound(Evt_CP_POLI_Restart);
}

// Refreshes every picture and not just the drawn one, because a step can also shorten another
// line. With no line held, DrawnLine() is empty and equals no index.
void RouteBoard::ShowLines() {
    for (int i = 0; i < std::ssize(pictures); ++i) {
        const RoutePuzzle::Line& line = puzzle->Lines()[i];
        Polyline places;
        for (const LevelPoint& cell : line.points) places.push_back(PlaceOf(cell));
        pictures[i]->Show(places, line.IsCompleted(), puzzle->DrawnLine() == i);
    }
}

// It removes itself.
void RouteBoard::ShowEffect(const Template& effect, const LevelPoint& cell) {
    SceneObject& copy = effect.Instantiate(&*effects);
    copy.GetTransform().SetLocalPosition({PlaceOf(cell), 0});
    copy.SetActive(true);
}

void RouteBoard::Describe(Description& board) {
    using Self = RouteBoard;
    board.Add<&Self::finger, &Self::map, &Self::routes, &Self::effects, &Self::resetBoardButton,
              &Self::lineTemplate, &Self::correctVFX, &Self::cutVFX, &Self::colorSettings>();
}

}  // namespace Velmora
