#pragma once

#include "engine/routine/routine.h"
#include "features/minigames/kit/scene_object_pool.h"
#include "features/minigames/school/water_sort_puzzle.h"

namespace Velmora {

class Button;
class GridLayout;
class Image;
class ParticleSystem;
class ParticleSystemWrapper;
class Tube;

enum class SchoolAudioEvents {
    Evt_CP_SCHO_Select,
    Evt_CP_SCHO_Deselect,
    Evt_CP_SCHO_SelectOtherTube,
    Evt_CP_SCHO_PouringSmall,
    Evt_CP_SCHO_PouringBig,
    Evt_CP_SCHO_Fail,
    Evt_CP_SCHO_TubeComplete,
    Evt_CP_SCHO_Undo,
};

struct SchoolAnimationSettings {
    double translationDuration = 0.24;
    double rotationDuration = 0.26;  // for each portion
    double endTranslationDuration = 0.22;
    Vector3 pouringPivotDisplacement{0, 34, 0};  // from the destination's mouth to the lip that pours

    static void Describe(Description& settings);
};

// The rack of tubes: it hands touches to the puzzle, and shows what comes of them.
class TubeHandler : public Component {
public:
    Event<> onPuzzleResolved;  // in the touch that solves it
    Event<> onLastPourEnded;

    // Both outlive the board's use of them.
    void MakePuzzle(WaterSortPuzzle& newPuzzle, IAudio& audio);

    const std::vector<Ref<Tube>>& Tubes() const { return tubes; }
    bool IsPouring() const { return mainPouringAnimation.IsRunning(); }

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& board);

private:
    void OnTubeClicked(int index);
    void UndoAction();
    void ShowLiquid(int index);
    Routine PouringAnimation(int from, PuzzleResult result);
    Routine Animate(double seconds, std::function<void(float share)> show);
    void ShowStream(const Vector3& lip, const Tube& destination, float share);
    void HideStream();
    Vector3 InAir(const Vector3& worldPosition) const;

    std::shared_ptr<Template> tubeTemplate;
    std::shared_ptr<ColorSettings> colorSettings;
    SchoolAnimationSettings animationSettings;
    Ref<GridLayout> gridLayoutGroup;
    Ref<SceneObject> air;  // holds the glass that pours, in front of the others
    Ref<Image> liquidStream;
    Ref<ParticleSystem> splash;
    Ref<ParticleSystemWrapper> wrongMoveVfx, tubeFilledVfx;
    Ref<Button> undoButton;

    ComponentPool<Tube> tubePool;
    std::vector<Ref<Tube>> tubes;
    WaterSortPuzzle* puzzle = nullptr;
    IAudio* audioPlayer = nullptr;
    RoutineHandle mainPouringAnimation;
};

}  // namespace Velmora
