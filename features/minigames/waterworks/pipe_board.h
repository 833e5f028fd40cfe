#pragma once

#include <map>

#include "engine/scene/scene_object.h"
#include "features/minigames/waterworks/pipe_puzzle.h"

namespace Velmora {

class PipePicture;
class Template;
class TimedGameController;

enum class WaterworksAudioEvents {
    Evt_CP_WW_WrongPipe,
    Evt_CP_WW_MovePipe,
    Evt_CP_WW_WaterFlowsInPipe,
    Evt_CP_WW_FaucetConnected,
    Evt_CP_WW_TimeUp,
};

// Shows the puzzle and turns taps into turns. The rules fill pipes at once; here the water runs from one to the next.
class PipeBoard : public Component {
public:
    // Returns the seconds until the pipes appear: those of the last level fade out first.
    float Build(PipePuzzle& shown, TimedGameController& owner);
    bool HasPipes() const { return !shownPipes.empty(); }
    SceneObject& TileObject(int tile) const { return *tileObjects[tile]; }

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& board);

private:
    struct ShownPipe {
        Ref<PipePicture> picture;
        std::map<PipeConnection, Ref<SceneObject>> sprays;  // leaks, or the running faucet
    };

    void AddPipes();
    void OnTileClicked(int tile);
    void RunWater(int index, float seconds);
    void ShowSprays(int index);
    void FadeOut(ShownPipe& shown) const;

    Ref<SceneObject> tiles, pipes, effects;
    std::shared_ptr<Template> tileTemplate, pipeTemplate, waterLeakVFX, runningFaucetVFX;
    float fadeDuration = 0.5f;
    float pipesPerSecond = 14;

    PipePuzzle* puzzle = nullptr;
    Ref<TimedGameController> game;
    std::array<Ref<SceneObject>, PipePuzzle::TileCount> tileObjects;
    std::vector<ShownPipe> shownPipes;  // as the puzzle's pipes, or none while the last ones fade out
    float secondsToClear = 0;
};

}  // namespace Velmora
