/*
 * Runs the scene service in a test game and checks what the rest of the game sees of it. A
 * Listener sends the messages that the loading process or a mini-game would send and keeps the
 * reports, popups and answers that come back. The tests add scenes as texts first, then call
 * Start, so that the resource provider finds them, and step the game until the work is done.
 */
#include <gmock/gmock.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/scenes/game_scene_service.h"
#include "core/messaging/display_message_popup_request.h"
#include "core/testing/test_game.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::Contains;
using enum LoadingTrackingStatus;

// In the places of the loading process, the interface and a mini-game.
class Listener : public CommunicatorBehaviour {
public:
    LoadingTrackingStatus task = Finished;
    int popups = 0;
    std::vector<std::string> answers;

    void Load(const std::string& scene) {
        auto request = Create<LoadSceneRequest>();
        request->scene = scene;
        Send(request);
    }

private:
    void SetupCommunicatorCallback() override {
        On<TaskLoadingMessage>([this](const auto& report) {
            // Other tasks report with the same message, so those of the scene service are picked
            // out.
            if (report.trackerState.MainTask() == LoadingTaskOf<GameSceneService>()) {
                task = report.trackerState.Status();
            }
        });
        On<DisplayMessagePopupRequest>([this] { ++popups; });
        On<LoadSceneResponse>([this](const auto& response) {
            const auto& scene = response.sceneReference;
            // An answer without a scene is kept as "none", so that unknown and failed scenes show
            // in the list.
            answers.emplace_back(scene ? scene->Loader().FileName() : "none");
        });
    }
};

class GameScenes : public testing::Test {
protected:
    void Add(const std::string& name, const std::string& text = "objects: [ { name: Thing } ]") {
        game.application.Get<Assets>().Add(
            "Scenes/" + name, std::make_shared<SceneText>(SceneText{TextNode::Parse(text, name)}));
    }
    // The scenes are known some frames later.
    void Start() {
        game.Add<AddressedAssetResourceServiceProvider>();
        game.Add<GameSceneServiceProvider>();
    }
    template <class T>
    void Broadcast() {
        // The few frames let the message arrive but, right after Start, don't suffice for the
        // scenes to become known.
        listener.Communicator().Broadcast(T{});
        game.Step(3);
    }
    void OpenCity(const char* city) {
        auto open = Message::Create<GameSessionOpen>();
        open->sessionContext = UniqueId(city);
        // The session has to be open before the notice, since LoadCity takes the city from it.
        listener.Communicator().Broadcast(open);
        Broadcast<GameLoadingGameplayNotice>();
    }
    std::vector<std::string> Loaded() {
        std::vector<std::string> names;
        for (const Scene* scene : game.application.GetWorld().Scenes()) names.push_back(scene->Name());
        return names;
    }

    TestGame game;
    Listener& listener = game.Add<Listener>();
};

TEST_F(GameScenes, TheSceneWithTheLightBecomesTheActiveOne) {
    // A lone scene is active whatever its name. With AC_Lighting and AC_Visual, the second ranks
    // lower and doesn't take over, but the light is swapped behind it to stay last.
    const struct {
        std::vector<std::string> scenes;
        std::string active;
    } cases[] = {
        {{"AC_Gameplay"}, "AC_Gameplay"},
        {{"AC_Gameplay", "AC_Visual"}, "AC_Visual"},
        {{"AC_Lighting", "AC_Visual"}, "AC_Lighting"},
        {{"AC_Gameplay", "AC_Lighting", "AC_Visual"}, "AC_Lighting"},
    };
    for (const auto& [scenes, active] : cases) {
        SceneGroup group;
        std::vector<std::shared_ptr<SceneReference>> references;
        for (const std::string& name : scenes) {
            // The group looks only at names, so the loader has nothing to load.
            struct Loader : ResourceLoader {
                using ResourceLoader::ResourceLoader;
                void Load() override {}
                void Unload() override {}
            };
            group.Add(std::make_shared<SceneReference>(
                std::make_shared<Loader>(TypeOf<SceneTask>(), "Scenes/" + name)));
        }
        EXPECT_EQ(group.Scenes().back()->Loader().FileName(), active);
        EXPECT_TRUE(group.IsActiveScene(*group.Scenes().back()));
    }
}

TEST_F(GameScenes, ACityIsLoadedOnceItsScenesAreKnown) {
    Add("AC_Gameplay");
    Add("AC_Visual");
    Add("London_Gameplay");
    Start();
    OpenCity("AC");
    // The city was asked for before its scenes were known; the service reports a start all the
    // same, so that the loading process waits.
    EXPECT_EQ(listener.task, StartedLoading);
    game.Step(20);
    EXPECT_EQ(listener.task, Finished);
    // Contains leaves room for other scenes in the world.
    EXPECT_THAT(Loaded(), Contains("Scenes/AC_Gameplay"));
    EXPECT_EQ(game.application.GetWorld().ActiveScene().Name(), "Scenes/AC_Visual");

    // This notice starts no request, it only reports. The Finished below therefore comes from the
    // unloading that the closed session brings about.
    Broadcast<GameLoadingChangeContextNotice>();
    EXPECT_EQ(listener.task, StartedLoading) << "until the session has closed";
    Broadcast<GameSessionClose>();
    game.Step(20);
    EXPECT_EQ(listener.task, Finished);
    EXPECT_THAT(Loaded(), testing::Not(Contains("Scenes/AC_Gameplay")));
}

TEST_F(GameScenes, ABrokenSceneIsToldAndHoldsNobody) {
    ExpectLog("there is no component class 'Nonsense'");
    // The scene text can be parsed, but it names a component that doesn't exist, so this scene
    // fails while AC_Visual is fine.
    Add("AC_Gameplay", "objects: [ { name: Thing, components: [ Nonsense ] } ]");
    Add("AC_Visual");
    Start();
    OpenCity("AC");
    game.Step(20);
    // The failed scene is counted as done, so the request of two scenes still ends, with one popup
    // for the one failure.
    EXPECT_EQ(listener.task, Finished);
    EXPECT_EQ(listener.popups, 1);
    EXPECT_THAT(Loaded(), Contains("Scenes/AC_Visual"));
}

TEST_F(GameScenes, EachSceneOfAMinigameIsAnswered) {
    Add("Electric_Gameplay");
    Add("Electric_Visual");
    Start();
    game.Step(20);
    // Two answers come for Electric, one for each scene of the group, and one for Nowhere, which
    // has no group and never enters the queue. Their order doesn't matter here.
    listener.Load("Electric");
    listener.Load("Nowhere");
    game.Step(20);
    EXPECT_THAT(listener.answers,
                testing::UnorderedElementsAre("none", "Electric_Gameplay", "Electric_Visual"));
}

}  // namespace
}  // namespace Velmora
