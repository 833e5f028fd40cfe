/*
 * Starts the application with the MinigameAlone scene at the path of the start scene and steps it
 * until a PracticeHost exists, since Host dereferences the one it finds.
 */
#include "features/minigames/tests/minigame_alone.h"

#include "engine/files/files.h"

namespace Velmora {

MinigameAlone::MinigameAlone()
    : PlayedGame({.assets = {{"Scenes/InitMain.scene.yaml",
                              ReadFile("content/assets/Scenes/MinigameAlone.scene.yaml")}},
                  .waitsUntilPlayable = false}) {
    StepUntil([&] { return static_cast<bool>(GetWorld().FindFirst<PracticeHost>()); });
}

PracticeHost& MinigameAlone::Host() {
    return *GetWorld().FindFirst<PracticeHost>();
}

}  // namespace Velmora
