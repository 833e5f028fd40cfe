#pragma once

#include <optional>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class Image;
class UiRect;

enum class MarginPosition { None, Left, Right, Top, Bottom };

// The strips along the edges of the screen in which a dragged building pulls the camera along.
class BuildingDragCameraMarginsHandler : public Component {
public:
    struct MarginSerializedData {
        MarginPosition marginPosition = MarginPosition::None;
        Ref<UiRect> rectTransform;

        static void Describe(Description& margin);
    };

    // A building that is grabbed inside a margin pulls only once it has come nearer to that edge.
    void SetTouchStartPosition(const Vector3& worldPosition);
    // x is to the right on the screen, z up.
    Vector3 GetDragSpeedFromWorldPosition(const Vector3& worldPosition);

    void OnStart() override;

    static void Describe(Description& handler);

    std::vector<MarginSerializedData> marginData;
    std::vector<Ref<Image>> marginImages;  // for whoever lays the margins out; hidden in the game
    Curve dragProximityPower;              // from the inner edge, 0, to that of the screen, 1
    float horizontalDragMultiplier = 30;
    float verticalDragMultiplier = 60;

private:
    Vector3 DragOf(const MarginSerializedData& margin, const Vector2& point) const;

    std::optional<Vector2> startScreenPosition;  // until the building is outside of all margins
};

}  // namespace Velmora
