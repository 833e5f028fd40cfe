/*
 * Turns a jolt at a place into a swing that fades out and can be felt from any point. Emit copies
 * the source's values into the shared Impulses, so later changes to the source don't touch what
 * already shakes. PushAt first drops what has ended and then adds up the rest.
 */
#include "engine/rendering/impulse_source.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void ImpulseSource::Emit(const Vector3& place, const Vector3& velocity) const {
    Application& application = Application::Current();
    // The lower bound on the duration matters because PushAt divides by it.
    application.Get<Impulses>().impulses.push_back({place, velocity * strength, application.GetClock().Time(),
                                                    std::max(duration, 0.01f), shakes, reach});
}

Vector3 Impulses::PushAt(const Vector3& place) {
    const double now = Application::Current().GetClock().Time();
    std::erase_if(impulses, [now](const Impulse& each) { return now >= each.start + each.duration; });
    Vector3 sum(0);
    for (const Impulse& each : impulses) {
        const auto share = static_cast<float>((now - each.start) / each.duration);
        const float felt =
            each.reach > 0 ? std::max(1 - glm::distance(place, each.place) / each.reach, 0.0f) : 1;
        const float rest = (1 - share) * (1 - share);
        // The sine starts at 0, so no view jumps. With 3 shakes the first peak comes at a share of
        // 1/12, where rest is still about 0.84.
        sum += each.push * (felt * rest * std::sin(share * each.shakes * glm::radians(360.0f)));
    }
    return sum;
}

void ImpulseSource::Describe(Description& source) {
    using Self = ImpulseSource;
    source.Add<&Self::strength, &Self::duration, &Self::shakes, &Self::reach>();
}

}  // namespace Velmora
