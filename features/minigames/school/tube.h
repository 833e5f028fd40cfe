#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "features/minigames/school/water_sort_puzzle.h"

namespace Velmora {

class Button;
class TubeLiquid;

// One place in the rack. It stays where it is, and takes the touches; its anchor, the glass, moves. The anchor's
// pivot is the middle of the mouth.
class Tube : public Component {
public:
    Event<> onClicked;

    const TubeData& CurrentTubeData() const { return currentTubeData; }
    SceneObject& TubeAnchor() const { return *tubeAnchor; }
    TubeLiquid& Liquid() const { return *liquid; }
    Vector3 MouthPosition() const;  // in the world, when the glass stands in its place

    void SetTubeLiquid(const TubeData& data, const ColorSettings& colors);
    void UpdateColor(const TubeData& data, const ColorSettings& colors);  // and leaves the amount
    void SetAsSelected();
    void SetAsUnselected();
    void ResetTube();  // takes the anchor back
    void LendAnchorTo(SceneObject& parent);
    void Shake();

    void OnCreated() override;
    static void Describe(Description& tube);

private:
    void MoveAnchor(const Vector3& position);

    Ref<Button> button;
    Ref<TubeLiquid> liquid;
    Ref<SceneObject> tubeAnchor, cork;
    Vector3 tubeSelectedDisplacement{0, 26, 0};

    Vector3 referenceLocalPosition{0, 0, 0};
    TubeData currentTubeData;
    Tween moving, shaking;
};

}  // namespace Velmora
