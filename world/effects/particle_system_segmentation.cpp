/*
 * Limits a particle system by the settings of the segment in force. OnCreated settles which system
 * is meant, then OnStart picks the segment, looks up its data and applies it once. Both problems
 * it can meet, a missing system and a missing segment, are logged with Place as the location.
 */
#include "world/effects/particle_system_segmentation.h"

#include "core/log/debug_tools.h"
#include "engine/effects/particle_system.h"
#include "engine/scene/field_kinds.h"
#include "world/settings/settings_provider.h"

namespace Velmora {

std::string ParticleSystemSegmentation::Place() const {
    return Format("[ParticleSystemSegmentation] {0} inside {1}", Name(),
                  Object().Parent() ? Object().Parent()->Name() : "");
}

ParticleSystemSegmentation::Data ParticleSystemSegmentation::GetData() const {
    const auto found = std::ranges::find(segmentationData, segmentName, &DataPerSegment::segmentName);
    if (found != segmentationData.end()) return found->particleSystemData;
    DebugTools::LogException<KeyError>("{0}, no data available for segment {1}", Place(), segmentName);
    // The caller still gets data after the log. A maximum of zero makes OnStart silence the effect
    // instead of letting it run at full strength.
    return {.maxParticles = 0};
}

void ParticleSystemSegmentation::OnCreated() {
    // A system set in the scene wins over the one on this object.
    if (!particleSystem) particleSystem = Object().Get<ParticleSystem>();
    if (!particleSystem)
        DebugTools::LogException<MissingTargetError>("{0} cannot find a ParticleSystem to manipulate",
                                                     Place());
}

void ParticleSystemSegmentation::OnStart() {
    if (!particleSystem) return;
    // An empty segment in force leaves the name as it was, "Default Settings" at first.
    if (!SettingsProvider::SegmentInForce().empty()) segmentName = SettingsProvider::SegmentInForce();
    const Data data = GetData();
    // A segment can lower the count but not raise it: with a limit of 20 a system of 100 goes down
    // to 20, while one of 10 stays at 10.
    particleSystem->maxCount = std::min(particleSystem->maxCount, data.maxParticles);
    if (data.destroyOnLoad) particleSystem->Object().Destroy();
}

void ParticleSystemSegmentation::Data::Describe(Description& data) {
    using Self = Data;
    data.Add<&Self::destroyOnLoad, &Self::maxParticles>();
}

void ParticleSystemSegmentation::DataPerSegment::Describe(Description& entry) {
    using Self = DataPerSegment;
    entry.Add<&Self::segmentName, &Self::particleSystemData>();
}

void ParticleSystemSegmentation::Describe(Description& segmentation) {
    using Self = ParticleSystemSegmentation;
    segmentation.AddOptional<&Self::particleSystem>();
    segmentation.Add<&Self::segmentationData>();
}

}  // namespace Velmora
