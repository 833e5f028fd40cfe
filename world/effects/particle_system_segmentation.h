#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "world/props/segment_limited.h"

namespace Velmora {

class ParticleSystem;

// Thins an effect out, or removes it, on weaker devices.
//
//   ParticleSystemSegmentation:
//     segmentationData: [{ segmentName: Low, particleSystemData: { maxParticles: 20 } }, ...]
class ParticleSystemSegmentation : public Component, public ISegmentLimited {
public:
    struct Data {
        bool destroyOnLoad = false;
        int maxParticles = 500;

        static void Describe(Description& data);
    };
    struct DataPerSegment {
        std::string segmentName;
        Data particleSystemData;

        static void Describe(Description& entry);
    };

    bool CanInstantiate() const override { return !GetData().destroyOnLoad; }
    Data GetData() const;

    void OnCreated() override;
    void OnStart() override;

    static void Describe(Description& segmentation);

private:
    std::string Place() const;

    Ref<ParticleSystem> particleSystem;  // none: the one on its own object
    std::vector<DataPerSegment> segmentationData{{"Default Settings"}, {"Low"}, {"Medium"}, {"High"}};
    std::string segmentName = "Default Settings";
};

}  // namespace Velmora
