#pragma once

#include <vector>

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class ImpulseSource;
struct BuildingPlacementShake;

// Shakes the camera when a building lands, as much as its longest side asks for.
class BuildingPlacementShakeController : public CommunicatorBehaviour {
public:
    struct SerializedSizeData {
        int longestSize = 0;
        Ref<ImpulseSource> impulseSource;

        static void Describe(Description& entry);
    };

    static void Describe(Description& controller);

private:
    void SetupCommunicatorCallback() override;
    void OnBuildingPlacementShake(const BuildingPlacementShake& landing);

    std::vector<SerializedSizeData> sizeData;  // of two for one size the later counts
};

}  // namespace Velmora
