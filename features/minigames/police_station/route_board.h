#pragma once

#include "features/minigames/kit/scene_object_pool.h"
#include "features/minigames/police_station/route_puzzle.h"

namespace Velmora {

class BoardFinger;
class Button;
class RoutePicture;
class StreetMap;
class TimedGameController;
struct ColorSettings;

enum class PoliceStationAudioEvents {
    Evt_CP_POLI_PickUp,
    Evt_CP_POLI_CompletedPath,
    Evt_CP_POLI_WrongPath,
    Evt_CP_POLI_CutPath,
    Evt_CP_POLI_ProgressPath,
    Evt_CP_POLI_Restart,
};

// Shows the puzzle as large as fits, and draws its lines with the finger.
class RouteBoard : public Component {
public:
    void Build(RoutePuzzle& shown, TimedGameController& owner);
    void EndDrag();
    Vector2 PlaceOf(const LevelPoint& cell) const;

    void OnCreated() override;
    static void Describe(Description& board);

private:
    LevelPoint CellAt(const Vector2& place) const;
    void OnPressed(Vector2 place);
    void OnMoved(Vector2 place);
    void ResetLines();
    void ShowLines();
    void ShowEffect(const Template& effect, const LevelPoint& cell);

    Ref<BoardFinger> finger;
    Ref<StreetMap> map;
    Ref<SceneObject> routes, effects;
    Ref<Button> resetBoardButton;
    std::shared_ptr<Template> lineTemplate, correctVFX, cutVFX;
    std::shared_ptr<ColorSettings> colorSettings;  // the first is left out, the others are those of the pairs

    RoutePuzzle* puzzle = nullptr;
    Ref<TimedGameController> game;
    float spaceBetweenIndexes = 1;
    ComponentPool<RoutePicture> linesPool;
    std::vector<Ref<RoutePicture>> pictures;  // as the puzzle's lines
};

}  // namespace Velmora
