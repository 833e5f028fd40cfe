/*
 * Checks that a GameLoadingActivator switches on what hangs below it only when its event comes.
 * The test adds one node for each event to the real start scene, starts the game, and looks which
 * of their children became active.
 */
#include "features/tutorials/game_loading_activator.h"

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/base/format.h"
#include "engine/files/files.h"
#include "engine/robot/target.h"

using namespace Velmora;

TEST(GameLoadingActivator, ProvidersWaitForTheirMoment) {
    // The flag says whether the event has come by the time the game is up. The hub isn't opened
    // here, so its child has to stay inactive.
    const std::pair<std::string, bool> cases[] = {{"Immediately", true},
                                                  {"GameLoadingFirstTime", true},
                                                  {"PlayerSessionOpenCity", true},
                                                  {"PlayerSessionOpenHub", false}};
    std::string scene = ReadFile("content/assets/Scenes/InitServices.scene.yaml");
    // The child starts inactive, so finding it active proves that its parent was launched. The
    // event's name also names the node, by which the path below finds it.
    for (const auto& [event, launches] : cases)
        scene += Format(R"(
  - name: {0}
    components: [ GameLoadingActivator: {{ activationEvent: {0}, activator: . }}, GameInitActivator ]
    children: [ {{ name: Late, active: false, components: [InputBlockerData] }} ]
)",
                        event);
    PlayedGame game({.assets = {{"Scenes/InitServices.scene.yaml", scene}}});
    for (const auto& [event, launches] : cases)
        EXPECT_EQ(Target::FindByPath(event + "/Late")->IsActive(), launches) << event;
}
