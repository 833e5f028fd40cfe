/*
 * Draws a PipePuzzle and passes taps on to it. Build clears the last level and AddPipes makes one
 * picture for each pipe, at once or after the fade. A tap changes the puzzle first and then its
 * picture. The puzzle already knows which pipes are filled, so each update only moves the pictures
 * towards that state, pipe by pipe along the feeders. Pictures and pipes share their indices, so
 * the puzzle must outlive its use here and keep its order.
 */
#include "features/minigames/waterworks/pipe_board.h"

#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "engine/app/application.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "features/minigames/kit/timed_game_controller.h"
#include "features/minigames/waterworks/pipe_picture.h"

namespace Velmora {

using enum WaterworksAudioEvents;

namespace {

// Tiles are numbered down each column, and y points up, so rows count negatively. The grid is
// centred on its parent: tile 0 lies at (-350, 210) and tile 23 at (350, -210).
Vector2 PlaceOf(int tile) {
    const Vector2 fromCorner(tile / PipePuzzle::HEIGHT, -(tile % PipePuzzle::HEIGHT));
    return (fromCorner + Vector2(1 - PipePuzzle::WIDTH, PipePuzzle::HEIGHT - 1) / 2.0f) * PipePicture::Size;
}

SceneObject& Put(const Template& original, SceneObject& parent, const Vector2& place) {
    SceneObject& copy = original.Instantiate(&parent);
    copy.GetTransform().SetLocalPosition({place, 0});
    return copy;
}

Tween Fade(Graphic& picture, float opacity, float seconds) {
    return GetTweens().To(&picture, &Graphic::Opacity, &Graphic::SetOpacity, opacity, seconds);
}

}  // namespace

void PipeBoard::OnCreated() {
    for (int tile = 0; tile < PipePuzzle::TileCount; ++tile) {
        SceneObject& object = Put(*tileTemplate, *tiles, PlaceOf(tile));
        object.SetName(Format("Tile{0}", tile));
        object.Get<Button>()->clicked.Add(this, [this, tile] { OnTileClicked(tile); });
        tileObjects[tile] = &object;
    }
}

float PipeBoard::Build(PipePuzzle& shown, TimedGameController& owner) {
    puzzle = &shown;
    game = &owner;
    if (!shownPipes.empty()) secondsToClear = fadeDuration;
    // Empties the list at once, so HasPipes is false and taps and water rest until AddPipes. A
    // second Build during the fade finds no pipes and keeps the wait that is already running.
    for (ShownPipe& old : std::exchange(shownPipes, {})) FadeOut(old);
    for (const Ref<SceneObject>& tile : tileObjects) {
        tile->Find("Loose")->SetActive(false);
        tile->Find("Fixed")->SetActive(false);
    }
    if (secondsToClear <= 0) AddPipes();
    return secondsToClear;
}

void PipeBoard::AddPipes() {
    secondsToClear = 0;
    for (int tile = 0; tile < PipePuzzle::TileCount; ++tile) {
        const bool turns = puzzle->HasRotatablePipe(tile);
        tileObjects[tile]->Find("Loose")->SetActive(turns);
        // Tanks, faucets and crossings are fixed; an empty tile shows neither mark.
        tileObjects[tile]->Find("Fixed")->SetActive(!turns && !puzzle->PipesAtTile(tile).empty());
    }
    for (const Pipe& pipe : puzzle->Pipes()) {
        const Ref<PipePicture> picture = Put(*pipeTemplate, *pipes, PlaceOf(pipe.tile)).Get<PipePicture>();
        picture->Show(pipe);
        picture->SetOpacity(0);
        Fade(*picture, 1, fadeDuration);
        shownPipes.push_back({picture});
    }
}

void PipeBoard::FadeOut(ShownPipe& shown) const {
    for (const auto& [side, spray] : shown.sprays) spray->Destroy();
    // The callback holds the picture itself, because its ShownPipe is gone before the fade ends.
    Fade(*shown.picture, 0, fadeDuration).OnComplete([picture = shown.picture] {
        picture->Object().Destroy();
    });
}

void PipeBoard::OnTileClicked(int tile) {
    // While the old pipes fade there is no picture to turn, though the puzzle already has its
    // pipes.
    if (!game || !game->IsRunning() || !HasPipes()) return;
    if (!puzzle->RotatePipe(tile)) return game->PlaySound(Evt_CP_WW_WrongPipe);
    // A tile that could be turned holds exactly one pipe.
    const int index = puzzle->PipesAtTile(tile).front();
    shownPipes[index].picture->Turn(puzzle->Pipes()[index]);
    game->PlaySound(Evt_CP_WW_MovePipe);
    if (puzzle->TestWinningCondition()) game->Win();
}

void PipeBoard::OnUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    if (secondsToClear > 0 && (secondsToClear -= seconds) <= 0) AddPipes();
    for (int index = 0; game && index < std::ssize(shownPipes); ++index) {
        RunWater(index, seconds);
        ShowSprays(index);
    }
}

void PipeBoard::RunWater(int index, float seconds) {
    const Pipe& pipe = puzzle->Pipes()[index];
    PipePicture& picture = *shownPipes[index].picture;
    // At 14 pipes per second and 60 frames per second a step is about 0.23, so a pipe fills in
    // five frames.
    const float before = picture.Fill(), step = pipesPerSecond * seconds;
    // A pipe that is cut off drains at a third of the speed, down to 0.
    if (!pipe.isFilled) return picture.SetFill(before - step / 3);
    // Water waits until the pipe before it is full, which makes it run along the route although
    // the puzzle fills all at once.
    if (pipe.feeder && shownPipes[*pipe.feeder].picture->Fill() < 1) return;
    picture.SetInlet(pipe.inlet);
    picture.SetFill(before + step);
    // Only on the step that starts from empty, so the sound does not repeat while the pipe fills.
    // A tank has no feeder and stays silent.
    if (before == 0 && pipe.feeder)
        game->PlaySound(pipe.pipeType == PipeType::End ? Evt_CP_WW_FaucetConnected
                                                       : Evt_CP_WW_WaterFlowsInPipe);
}

void PipeBoard::ShowSprays(int index) {
    const Pipe& pipe = puzzle->Pipes()[index];
    ShownPipe& shown = shownPipes[index];
    const bool isFaucet = pipe.pipeType == PipeType::End;
    std::vector<PipeConnection> wanted;
    if (pipe.isFilled && shown.picture->Fill() >= 1)
        wanted = isFaucet ? pipe.OpeningDirections() : pipe.leaks;

    // Only sprays that are no longer wanted go; the others stay as they are instead of starting
    // again.
    std::erase_if(shown.sprays, [&](const auto& spray) {
        const bool hasEnded = std::ranges::count(wanted, spray.first) == 0;
        if (hasEnded) spray.second->Destroy();
        return hasEnded;
    });
    for (const PipeConnection side : wanted) {
        if (shown.sprays.contains(side)) continue;
        const Vector2 mouth = isFaucet ? Vector2(0) : ScreenVectorOf(side) * (PipePicture::Size / 2);
        SceneObject& spray =
            Put(isFaucet ? *runningFaucetVFX : *waterLeakVFX, *effects, PlaceOf(pipe.tile) + mouth);
        // Sides count clockwise from Down, so Down gives 0 degrees, Left -90 and Up -180.
        if (!isFaucet) spray.GetTransform().SetLocalAngles({0, 0, -90.0f * static_cast<float>(side)});
        shown.sprays[side] = &spray;
    }
}

void PipeBoard::Describe(Description& board) {
    using Self = PipeBoard;
    board.Add<&Self::tiles, &Self::pipes, &Self::effects, &Self::tileTemplate, &Self::pipeTemplate,
              &Self::waterLeakVFX, &Self::runningFaucetVFX, &Self::fadeDuration, &Self::pipesPerSecond>();
}

}  // namespace Velmora
