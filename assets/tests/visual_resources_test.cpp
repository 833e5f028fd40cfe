/*
 * Runs visual resource providers in a test game and checks what components with an id end up
 * showing. Setting an id sends a request; a provider loads the asset of that name, or its default,
 * and assigns it, after which the component holds a copy or a handle. The fixture counts model
 * loads and gathers logged errors, so a test can tell a shared load from a repeated one. Requests
 * are answered while the game steps, so the expectations depend on how many steps came before.
 */
#include <gtest/gtest.h>

#include "assets/resources/addressed_asset_resource_service_provider.h"
#include "assets/visuals/asset_library_instance.h"
#include "assets/visuals/visual_resource_service.h"
#include "core/testing/test_game.h"
#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

struct HousesHaveChanged : SceneObjectResourcesHaveChanged {};
class HouseProvider : public SceneObjectResourceServiceProvider<HousesHaveChanged> {
public:
    std::vector<std::string> ResourceKeywords() const override { return {"Houses/"}; }
    // Plain is what a house gets when its own id has no asset or the load fails.
    void Init() override { AddSupportedAssignable("/Houses/", "Plain"); }
    // Without the delay, the Cottage built nine seconds after the last one would need a second
    // load.
    bool SupportsDelayedUnload() const override { return true; }
};
struct HouseRequest : VisualResourceDirectMessageFor<HouseProvider> {};

struct Roof : Component {};

struct House : BlueprintLibraryInstance<Roof, std::string, HouseRequest> {
    // Needs an assigned library; Shown also works before that and gives an empty string.
    std::string GetLibraryElement(const UniqueId&) const override { return library->Object().Name(); }
    std::string Shown() const { return library ? library->Object().Name() : ""; }
};

struct PaintsHaveChanged : ScriptableResourcesHaveChanged<std::string> {};
class PaintProvider : public ScriptableObjectResourceServiceProvider<std::string, PaintsHaveChanged> {
public:
    std::vector<std::string> ResourceKeywords() const override { return {"Paints/"}; }
    void Init() override { AddSupportedAssignable("Paints", "White"); }
};
struct PaintRequest : VisualResourceDirectMessageFor<PaintProvider> {};
struct Wall : ScriptableLibraryInstance<std::string, char, PaintRequest> {
    // One letter is enough to tell the paints apart: "white" gives 'w', "red" gives 'r'.
    char GetLibraryElement(const UniqueId&) const override { return library->Resource()->front(); }
};

// Hears what the loading process would hear.
struct LoadingEar : CommunicatorBehaviour {
    void SetupCommunicatorCallback() override {
        On<TaskLoadingMessage>([this](const auto& message) {
            // Other subtasks report through the same message and would mix into the expected
            // order.
            if (message.trackerState.SubTask().type != &TypeOf<HouseProvider>()) return;
            heard.push_back(message.trackerState.Status());
        });
    }
    std::vector<LoadingTrackingStatus> heard;
};

class VisualResourcesTest : public testing::Test {
protected:
    VisualResourcesTest() {
        game.Add<AddressedAssetResourceServiceProvider>();
        provider = &game.Add<HouseProvider>();
    }

    void AddHouse(const std::string& name) {
        // The maker reads broken when it runs, not when the house is added, so a test can break or
        // repair a house between two loads.
        game.application.Get<Assets>().AddMaker<Template>("Houses/" + name, [this, name] {
            // Counted before the throw, so a failed load counts too.
            ++loads;
            if (name == broken) throw AssetError("it fell over");
            auto root = std::make_unique<SceneObject>(name);
            root->Add<Roof>();
            return std::make_shared<Template>(std::move(root));
        });
    }
    House& Build(const std::string& id) {
        House& house = game.Add<House>();
        house.SetUniqueId(UniqueId(id));
        return house;
    }
    // Requests made earlier wait until the provider knows which resources exist; three steps are
    // too few for that, twenty are enough.
    void StepUntilKnown() { game.Step(20); }
    template <class T>
    void Notice() {
        Bus().Broadcast(T{});
    }

    TestGame game;
    Ref<HouseProvider> provider;
    int loads = 0;
    std::string broken;
    std::vector<std::string> errors;
    // Declared after errors, so it is destroyed before the vector it writes to.
    LogListener listener{[this](const LogEntry& entry) {
        if (entry.severity >= LogSeverity::Error) errors.push_back(entry.text);
    }};
};

TEST_F(VisualResourcesTest, HousesOfOneIdLoadTheirModelOnceAndItGoesTenSecondsAfterTheLast) {
    AddHouse("Cottage");
    House& first = Build("Cottage");
    House& second = Build("Cottage");
    StepUntilKnown();
    EXPECT_EQ(first.Shown(), "Cottage(Clone)");
    EXPECT_EQ(second.Shown(), "Cottage(Clone)");
    EXPECT_EQ(loads, 1);

    first.Object().Destroy();
    // Twenty seconds exceed the delay, but the second house still uses the model, so it must stay.
    game.Step(20, 1);
    second.Object().Destroy();
    game.Step(9, 1);
    House& third = Build("Cottage");
    // Together with the nine seconds before, this makes 9.3, still below ten, so the kept model is
    // handed out and loads stays 1.
    game.Step(3, 0.1);
    EXPECT_EQ(third.Shown(), "Cottage(Clone)");
    EXPECT_EQ(loads, 1) << "it was kept, and stays while somebody uses it";
    game.Step(20, 1);
    // The empty id drops the copy at once, without a step, and the last user is gone.
    third.SetUniqueId(UniqueId::Empty);
    EXPECT_FALSE(third.IsLibraryAvailable());
    // Eleven seconds pass the ten, so the next Cottage has to load again.
    game.Step(11, 1);
    Build("Cottage");
    game.Step(5);
    EXPECT_EQ(loads, 2);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(VisualResourcesTest, WhatIsMissingOrBrokenIsReplacedAndHoldsNobodyUp) {
    ExpectLog("it fell over");
    for (const char* name : {"Plain", "Tower"}) AddHouse(name);
    broken = "Tower";
    LoadingEar& ear = game.Add<LoadingEar>();
    // Locks the providers, so that the requests below count as part of loading.
    Notice<GameLoadingFinalizeNotice>();
    House& missing = Build("Castle");
    House& fallen = Build("Tower");
    StepUntilKnown();
    EXPECT_EQ(missing.Shown(), "Plain(Clone)");
    EXPECT_EQ(fallen.Shown(), "Plain(Clone)");
    // Castle falls back to Plain without an error; only the throwing Tower logs one.
    EXPECT_EQ(errors.size(), 1u) << "the load that failed";

    broken = "";
    House& repaired = Build("Tower");
    game.Step(5);
    EXPECT_EQ(repaired.Shown(), "Tower(Clone)") << "the next one tries again";
    EXPECT_EQ(ear.heard.back(), LoadingTrackingStatus::Finished);
}

TEST_F(VisualResourcesTest, WithoutAnythingToShowLoadingGoesOn) {
    ExpectLog("Visual resource for Castle");
    LoadingEar& ear = game.Add<LoadingEar>();
    Notice<GameLoadingFinalizeNotice>();
    // No house was added, so even the default Plain is missing: nothing is shown, one error names
    // the id, and loading still has to finish.
    House& house = Build("Castle");
    StepUntilKnown();
    EXPECT_EQ(house.Shown(), "");
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("Visual resource for Castle"), std::string::npos);
    EXPECT_EQ(ear.heard,
              (std::vector{LoadingTrackingStatus::StartedLoading, LoadingTrackingStatus::Finished}));
}

TEST_F(VisualResourcesTest, OnlyWhileLockedDoRequestsHoldTheGame) {
    ExpectLog("Visual resource for Castle");
    LoadingEar& ear = game.Add<LoadingEar>();
    Build("Castle");
    game.Step(3);  // the resources aren't known yet
    Notice<GameLoadingFinalizeNotice>();
    game.Step(2);
    Notice<GameLoadingFinishedNotice>();
    game.Step(2);
    using enum LoadingTrackingStatus;
    // The lock turns the waiting request into StartedLoading, and the unlock takes it back to
    // HasLoadedPrerequisite.
    EXPECT_EQ(ear.heard, (std::vector{HasLoadedPrerequisite, StartedLoading, HasLoadedPrerequisite}));
    provider->Object().Destroy();
    game.Step(2);
    EXPECT_EQ(ear.heard.back(), Finished) << "or nobody would end its task";
}

TEST_F(VisualResourcesTest, OnlyWhoStillWantsAnAssetGetsIt) {
    for (const char* name : {"Plain", "Cottage", "Tower"}) AddHouse(name);
    StepUntilKnown();
    House& house = Build("Cottage");
    House& removed = Build("Cottage");
    game.Step();  // its load is under way
    std::vector<std::string> shown;
    // Set after the first request, it records each assignment, so a late Cottage would appear as
    // an extra entry.
    house.onAssetAssigned = [&] { shown.push_back(house.Shown()); };
    house.SetUniqueId(UniqueId("Tower"));
    removed.Object().Destroy();
    game.Step(5);
    EXPECT_EQ(shown, std::vector<std::string>{"Tower(Clone)"});
    EXPECT_EQ(errors.size(), 0u) << "removing a building is ordinary play";

    house.SetUniqueId(UniqueId("Plain"));
    // Comes before any step, so the request for Plain is dropped unanswered. The Tower stays
    // because the old copy goes only when a new one is assigned or the id is emptied.
    Notice<GameLoadingChangeContextNotice>();
    game.Step(5);
    EXPECT_EQ(house.Shown(), "Tower(Clone)") << "the player is leaving the city";
    house.SetUniqueId(UniqueId("Cottage"));
    game.Step(5);
    EXPECT_EQ(house.Shown(), "Tower(Clone)");
    // Resumes the providers, and the request for Cottage, made during the pause, is answered now.
    Notice<GameLoadingPrerequisiteNotice>();
    game.Step(5);
    EXPECT_EQ(house.Shown(), "Cottage(Clone)") << "the next city is coming";
}

TEST_F(VisualResourcesTest, LibrariesOfDataAreHeldByHandles) {
    Assets& assets = game.application.Get<Assets>();
    assets.Add("Paints/White", std::make_shared<std::string>("white"));
    assets.Add("Paints/Red", std::make_shared<std::string>("red"));
    game.Add<PaintProvider>();
    Wall& wall = game.Add<Wall>();
    wall.SetUniqueId(UniqueId("Red"));
    StepUntilKnown();
    ASSERT_TRUE(wall.IsLibraryAvailable());
    EXPECT_EQ(wall.GetLibraryElement({}), 'r');
    // No paint is called Blue, so the default White is assigned.
    wall.SetUniqueId(UniqueId("Blue"));
    game.Step(5);
    EXPECT_EQ(wall.GetLibraryElement({}), 'w');
    wall.SetUniqueId(UniqueId::Empty);
    EXPECT_FALSE(wall.IsLibraryAvailable());
}

}  // namespace
}  // namespace Velmora
