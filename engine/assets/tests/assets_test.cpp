/*
 * Tests assets, templates and scenes against real files in a temporary folder, with a whole
 * Application around them. Loads and scene tasks do their work in a later frame, so the tests
 * start one, call Step to let it run, and then look at the task and the world. The fixture
 * supplies a lamp template, a street scene that uses it and a scene with a faulty reference; some
 * tests write further files of their own.
 */
#include "engine/assets/assets.h"

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/assets/scenes.h"
#include "engine/assets/template.h"
#include "engine/files/temporary_folder.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        CreateFolder(folder / "Props");
        assets.AddRoot(folder);
        AddTemplateKind(assets);
        AddSceneKind(assets);
        assets.AddKind<std::string>(
            {".txt"}, [](const std::string& path) { return std::make_shared<std::string>(ReadFile(path)); });
        WriteFile(folder / "greeting.txt", "hello");
        WriteFile(folder / "Props/Lamp.template.yaml", "name: Lamp\nchildren: [ { name: Bulb } ]");
        WriteFile(folder / "Street.scene.yaml",
                  "objects: [ { name: First, template: Props/Lamp }, { name: Second } ]");
        // The first object is fine and the second names a template that doesn't exist, on the
        // fourth line of the text. This shows that a late fault also keeps the earlier objects out
        // of the world.
        WriteFile(folder / "Broken.scene.yaml",
                  "objects:\n  - name: Fine\n  - name: A\n    template: Props/Lmp");
    }
    Application application;
    // Both references are taken from application, so it has to be declared before them.
    Assets& assets = application.Get<Assets>();
    World& world = application.GetWorld();
    const TemporaryFolder folder;
};

TEST_F(AssetsTest, OneObjectPerAssetHoweverItWasReached) {
    AssetLoadOf<std::string> load = assets.Load<std::string>("greeting");
    bool called = false;
    load.OnCompleted([&](AssetLoad& done) { called = done.Status() == AssetStatus::Succeeded; });
    // Nothing may have happened yet, or a callback could run before its caller is ready.
    EXPECT_FALSE(load.IsDone());
    application.Step(0.1);
    EXPECT_TRUE(called);
    EXPECT_EQ(*load.Result(), "hello");
    EXPECT_EQ(load.Result(), assets.Get<std::string>("greeting"));
    EXPECT_EQ(assets.Keys<Template>("Props/"), (std::vector<std::string>{"Props/Lamp"}));
}

TEST_F(AssetsTest, MadeAssetsAreMadeWhenAskedForAndWhileHeldOnlyOnce) {
    // Counts the calls of the maker. Two requests while the first result is held share number 1;
    // once that is released, the next request makes number 2.
    int made = 0;
    assets.AddMaker<std::string>("made",
                                 [&made] { return std::make_shared<std::string>(std::to_string(++made)); });
    EXPECT_TRUE(assets.Has<std::string>("made"));
    EXPECT_EQ(made, 0);
    {
        const auto held = assets.Get<std::string>("made");
        EXPECT_EQ(held, assets.Get<std::string>("made"));
    }
    EXPECT_EQ(*assets.Get<std::string>("made"), "2");
}

TEST_F(AssetsTest, AFailedLoadEndsTooAndAReleasedOneIsSilent) {
    int calls = 0;
    AssetLoadOf<std::string> missing = assets.Load<std::string>("missing");
    AssetLoadOf<std::string> released = assets.Load<std::string>("greeting");
    missing.OnCompleted([&](AssetLoad& load) {
        ++calls;
        EXPECT_EQ(load.Status(), AssetStatus::Failed);
        EXPECT_NE(load.ErrorText().find("'missing'"), std::string::npos);
    });
    // Adds 10 where the failed load adds 1, so a final 1 proves both that the failure was reported
    // and that the released load stayed silent.
    released.OnCompleted([&](AssetLoad&) { calls += 10; });
    released.Release();
    application.Step(0.1);
    EXPECT_EQ(calls, 1);
    EXPECT_THROW(assets.Get<std::string>("../greeting"), AssetError) << "keys stay below their root";
}

TEST_F(AssetsTest, ScenesComeAndGo) {
    ExpectLog("There is no Template 'Props/Lmp'");
    Scenes& scenes = application.Get<Scenes>();
    SceneTask load = scenes.LoadOnTop("Street");
    application.Step(0.1);
    ASSERT_TRUE(load.IsDone());
    EXPECT_TRUE(world.Find("First/Bulb"));
    // First, its child Bulb from the lamp template, and Second.
    EXPECT_EQ(world.ObjectCount(), 3);

    const SceneTask broken = scenes.LoadOnTop("Broken");
    const SceneTask prepared = scenes.Prepare("Street");
    application.Step(0.1);
    EXPECT_TRUE(broken.HasFailed());
    EXPECT_NE(broken.ErrorText().find("Broken.scene.yaml:4: There is no Template 'Props/Lmp'"),
              std::string::npos);
    EXPECT_EQ(world.ObjectCount(), 3) << "a faulty scene leaves nothing behind, a prepared one waits";

    // Activation brings a second Street of three objects beside the first. The two unloads remove
    // the newer and then the older one, and what remains is the single object kept here.
    world.Keep(*world.Find("Second"));
    scenes.Activate(prepared);
    scenes.Unload("Street");
    scenes.Unload("Street");
    application.Step(0.1);
    EXPECT_EQ(world.ObjectCount(), 1);
}

// Looks for a neighbour and makes an object of its own when it wakes.
class Settler : public Component {
public:
    void OnCreated() override {
        World& world = Application::Current().GetWorld();
        // Second stands after First in the file, so it is found only if the whole scene is in the
        // world before the first hook runs.
        foundNeighbour = static_cast<bool>(world.Find("Second"));
        world.Create("Tent");
    }
    bool foundNeighbour = false;
};

TEST_F(AssetsTest, WhatWakesInANewSceneFindsAllOfItAndAddsToIt) {
    // Has to come before the scene is read, as its text names the component.
    RegisterComponents<Settler>();
    WriteFile(folder / "Camp.scene.yaml",
              "objects: [ { name: First, components: [ Settler ] }, { name: Second } ]");
    Scenes& scenes = application.Get<Scenes>();
    scenes.LoadAlone("Camp");
    application.Step(0.1);
    EXPECT_TRUE(world.Find("First")->Get<Settler>()->foundNeighbour);
    EXPECT_TRUE(world.Find("Tent"));
    scenes.LoadAlone("Street");
    application.Step(0.1);
    // Tent was made without a parent while Camp was waking. That it disappears with Camp shows it
    // was added to that scene and not to another.
    EXPECT_FALSE(world.Find("Tent"));
}

TEST_F(AssetsTest, AnOldTaskDoesntUnloadALaterSceneOfTheSameName) {
    Scenes& scenes = application.Get<Scenes>();
    const SceneTask first = scenes.LoadOnTop("Street");
    application.Step(0.1);
    scenes.LoadAlone("Street");
    application.Step(0.1);
    // The task's reference notices that its scene is gone. Unloading through it then does nothing,
    // though a newer scene has the same key.
    EXPECT_EQ(first.GetScene(), nullptr);
    scenes.Unload(first);
    application.Step(0.1);
    EXPECT_TRUE(world.Find("First"));
}

TEST_F(AssetsTest, ATemplateThatContainsItselfIsRefused) {
    WriteFile(folder / "Props/Egg.template.yaml", "name: Egg\nchildren: [ { template: Props/Hen } ]");
    WriteFile(folder / "Props/Hen.template.yaml", "name: Hen\nchildren: [ { template: Props/Egg } ]");
    // Reading Hen needs Egg, which needs Hen again; this must end in an error instead of endless
    // recursion.
    EXPECT_THROW(assets.Get<Template>("Props/Hen"), TextError);
}

}  // namespace
}  // namespace Velmora
