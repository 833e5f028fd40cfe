#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Gives all assets below it one level of detail, for trying out models.
class GymVisualAssetData : public Component {
public:
    void OnUpdate() override;
    static void Describe(Description& gym);

private:
    int maxLodLevel = 0;
    bool isDone = false;
};

}  // namespace Velmora
