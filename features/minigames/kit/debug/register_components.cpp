/*
 * Registers the practice host and the robot step "play alone", which opens one mini-game in that
 * host and waits until it has started.
 */
#include "engine/app/application.h"
#include "engine/robot/robot.h"
#include "engine/scene/world.h"
#include "features/minigames/kit/debug/practice_host.h"

namespace Velmora {

namespace {

Ref<PracticeHost> FindHost() {
    return Application::Current().GetWorld().FindFirst<PracticeHost>();
}

void PlayAlone(Robot& robot, const TextNode& step) {
    PracticeSetup setup{.game = step.Require("play alone").Word()};
    // A setting that the step doesn't mention keeps the default of PracticeSetup.
    if (const TextNode* level = step.Find("level")) setup.level = static_cast<int>(level->AsInteger());
    if (const TextNode* mirrored = step.Find("mirrored")) setup.mirrored = mirrored->AsBool();
    if (const TextNode* first = step.Find("first play")) setup.isFirstPlay = first->AsBool();
    // The world may not hold a host yet when the step begins. An empty text means that the wait is
    // over, any other text says what is still wrong.
    robot.Await(step, "for a host", [] { return FindHost() ? "" : "this needs --scene MinigameAlone"; });
    const Ref<PracticeHost> host = FindHost();
    host->Open(setup);
    // IsOpen turns true at the end of the load callback, so a scene that fails to load shows up
    // here.
    robot.Await(step, "for the game", [&] { return host->IsOpen() ? "" : "it doesn't load"; });
}

}  // namespace

void RegisterFeaturesMinigamesKitDebugComponents() {
    RegisterComponents<PracticeHost>();
    RobotWords::AddStep({"play alone", {"level", "mirrored", "first play"}, PlayAlone});
}

}  // namespace Velmora
