/*
 * Measures a step of the whole application with 0 and with 1000 animators at rest, so that the
 * difference shows what they cost.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

// A frame with so many objects whose animators have come to rest; 0 is the empty frame.
void FrameWithRestingAnimators(benchmark::State& state) {
    Application application;
    const auto controller =
        std::make_shared<const AnimatorController>(AnimatorController::Read(TextNode::Parse(R"(
parameters: { Go: trigger }
states: [ { name: In, clip: { moves: { .: { position.x: { 0: 0, 0.5: 10 } } } }, then: { to: In, when: Go } } ]
)",
                                                                                            "benchmark"),
                                                                            "Panel"));
    for (int i = 0; i < state.range(0); ++i)
        application.GetWorld().Create("Panel").Add<Animator>().SetController(controller);
    // One second in all, twice the 0.5 seconds of the clip, passes before the timing starts. The
    // trigger stays unset, so the transition is looked at but not taken.
    for (int i = 0; i < 10; ++i) application.Step(0.1);
    for (auto _ : state) application.Step(0.01);
}
BENCHMARK(FrameWithRestingAnimators)->Arg(0)->Arg(1000);

}  // namespace
}  // namespace Velmora
