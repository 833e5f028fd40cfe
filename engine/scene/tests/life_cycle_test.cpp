/*
 * Checks in which order component hooks run while objects are shown, hidden, moved, copied and
 * destroyed. Witness writes the hook and a name to the shared diary, then calls its react
 * function, through which a test changes the world from inside a hook. The fixture's Diary() hands
 * over the text and empties it, so a comparison covers what happened since the last read.
 */
#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/scene/assembly.h"
#include "engine/scene/field_kinds.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

// Writes down which hook ran on whom.
std::string diary;

class Witness : public Component {
public:
    std::string label;
    std::function<void(Witness&, const std::string&)> react;

    static void Describe(Description& description) { description.Add<&Witness::label>(); }

    void Note(const std::string& hook) {
        // The label tells apart witnesses on one object, which would otherwise share its name.
        diary += hook + (label.empty() ? Name() : label) + " ";
        // The note is written first, so whatever the reaction sets off appears after it in the
        // diary.
        if (react) react(*this, hook);
    }
    void OnLoaded() override { Note("loaded:"); }
    void OnCreated() override { Note("created:"); }
    void OnEnabled() override { Note("enabled:"); }
    void OnStart() override { Note("start:"); }
    void OnUpdate() override { Note("update:"); }
    void OnLateUpdate() override { Note("late:"); }
    void OnDisabled() override { Note("disabled:"); }
    void OnDestroyed() override { Note("destroyed:"); }
};

class LifeCycleTest : public testing::Test {
protected:
    // The diary outlives the fixture, so text left unread by an earlier test would spoil the first
    // comparison.
    LifeCycleTest() { diary.clear(); }

    std::string Diary() { return std::exchange(diary, {}); }
    // A parent with one child, each with a witness, not shown yet.
    SceneObject& Family() {
        SceneObject& parent = world.Create("P");
        // Switched off before the witnesses are added; otherwise they would be created and enabled
        // right here.
        parent.SetActive(false);
        parent.Add<Witness>();
        world.Create("C", &parent).Add<Witness>();
        return parent;
    }

    Application application;
    World& world = application.GetWorld();
};

TEST_F(LifeCycleTest, AnObjectLivesThroughItsHooksInOrder) {
    SceneObject& parent = Family();
    EXPECT_EQ(Diary(), "");
    parent.SetActive(true);
    // The parent is created and enabled before its child is created, rather than both being
    // created first.
    EXPECT_EQ(Diary(), "created:P enabled:P created:C enabled:C ");
    application.Step(0.1);
    EXPECT_EQ(Diary(), "start:P start:C update:P update:C late:P late:C ");
    parent.SetActive(false);
    parent.SetActive(true);
    // Hiding and showing again repeats neither the creation nor, in the next step, the start.
    EXPECT_EQ(Diary(), "disabled:P disabled:C enabled:P enabled:C ");
    application.Step(0.1);
    EXPECT_EQ(Diary(), "update:P update:C late:P late:C ");

    const Ref<SceneObject> handle = &parent;
    parent.Destroy();
    EXPECT_EQ(Diary(), "disabled:P disabled:C destroyed:P destroyed:C ");
    // The handle already counts as empty, yet its target can be read until the step frees it;
    // after that, reading throws.
    EXPECT_FALSE(handle);
    EXPECT_EQ(handle->Name(), "P");
    application.Step(0.1);
    EXPECT_THROW(handle->Name(), MissingTargetError);
}

TEST_F(LifeCycleTest, WhatWasNeverShownNeverWakesAndIsNotDestroyed) {
    SceneObject& object = Family();
    object.Destroy();
    EXPECT_EQ(Diary(), "");
}

TEST_F(LifeCycleTest, ADisabledComponentIsCreatedButNotCalled) {
    SceneObject& object = world.Create("O");
    object.SetActive(false);
    object.Add<Witness>().SetEnabled(false);
    object.SetActive(true);
    application.Step(0.1);
    EXPECT_EQ(Diary(), "created:O ");
}

TEST_F(LifeCycleTest, ACreationHookMaySwitchOffItselfItsObjectAndOthers) {
    SceneObject& parent = Family();
    const Ref<Witness> first = parent.Get<Witness>();
    const Ref<Witness> child = parent.Child(0).Get<Witness>();
    first->react = [&](Witness& self, const std::string& hook) {
        if (hook == "created:") child->SetEnabled(false);
    };
    parent.SetActive(true);
    EXPECT_EQ(Diary(), "created:P enabled:P created:C ");

    SceneObject& second = Family();
    second.Get<Witness>()->react = [](Witness& self, const std::string& hook) {
        // Hiding the object inside its creation hook stops the walk before enabling and before the
        // child. The second showing goes on from there without repeating created:P.
        if (hook == "created:") self.Object().SetActive(false);
    };
    second.SetActive(true);
    EXPECT_EQ(Diary(), "created:P ") << "the child waits for its first showing";
    second.SetActive(true);
    EXPECT_EQ(Diary(), "enabled:P created:C enabled:C ");
}

TEST_F(LifeCycleTest, WhatIsBornInMidFrameStartsInTheNext) {
    SceneObject& parent = world.Create("P");
    parent.Add<Witness>().react = [&](Witness& self, const std::string& hook) {
        // N is created and enabled at once, but the starts of this frame are already settled, and
        // without a start it isn't in the update lists.
        if (hook == "start:") world.Create("N").Add<Witness>();
    };
    // Adding the witness to a visible object already wrote created:P and enabled:P.
    Diary();
    application.Step(0.1);
    EXPECT_EQ(Diary(), "start:P created:N enabled:N update:P late:P ");
    application.Step(0.1);
    EXPECT_EQ(Diary(), "start:N update:P update:N late:P late:N ");
}

TEST_F(LifeCycleTest, AnErrorInAHookReachesWhoeverSwitchedAndTheRestGoesOn) {
    ExpectLog("broken");
    SceneObject& parent = Family();
    parent.Get<Witness>()->react = [](Witness&, const std::string& hook) {
        if (hook == "created:" || hook == "update:") throw StateError("broken");
    };
    // The error comes out of SetActive after the remaining hooks have run, as the diary below
    // shows.
    EXPECT_THROW(parent.SetActive(true), StateError);
    EXPECT_EQ(Diary(), "created:P enabled:P created:C enabled:C ");
    application.Step(0.1);
    application.Step(0.1);
    EXPECT_NE(Diary().find("update:P update:C late:P late:C update:P"), std::string::npos) << "called again";
}

TEST_F(LifeCycleTest, UpdatesMayAddRemoveAndDestroy) {
    std::vector<Ref<SceneObject>> objects;
    for (const char* name : {"A", "B", "C"}) {
        objects.push_back(&world.Create(name));
        objects.back()->Add<Witness>();
    }
    application.Step(0.1);
    Diary();
    objects[1]->Get<Witness>()->react = [&](Witness& self, const std::string& hook) {
        // The calls below raise disabled: and destroyed: on this same witness, which would
        // otherwise react again.
        if (hook != "update:") return;
        objects[0]->SetActive(false);
        objects[0]->SetActive(true);
        objects[2]->Destroy();
        self.Object().Destroy();
    };
    application.Step(0.1);
    // A gets back its old place, which the walk has passed, so it isn't updated twice. C is
    // removed before its turn, and B is gone before the late updates.
    EXPECT_EQ(Diary(),
              "update:A update:B disabled:A enabled:A disabled:C destroyed:C disabled:B destroyed:B late:A ");
}

TEST_F(LifeCycleTest, WhoeverEndsBeforeItsUpdateIsNotUpdated) {
    struct Mayfly : Witness {
        void BeforeUpdate() override { Note("before:"); }
    };
    Mayfly& mayfly = world.Create("M").Add<Mayfly>();
    application.Step(0.1);
    Diary();
    mayfly.react = [&](Witness& self, const std::string& hook) {
        if (hook == "before:") world.Destroy(self);  // its object stays
    };
    application.Step(0.1);
    // BeforeUpdate ends the component, so OnUpdate is left out in the same frame.
    EXPECT_EQ(Diary(), "before:M disabled:M destroyed:M ");
}

TEST_F(LifeCycleTest, EachIsDestroyedOnceWhateverItsHookDestroys) {
    SceneObject& object = world.Create("O");
    Witness& first = object.Add<Witness>();
    object.Add<Witness>().label = "second";
    first.react = [](Witness& self, const std::string& hook) {
        // The first witness is already being destroyed when it destroys its object, so only the
        // second still gets its hooks.
        if (hook == "destroyed:") self.Object().Destroy();
    };
    Diary();
    world.Destroy(first);
    EXPECT_EQ(Diary(), "disabled:O destroyed:O disabled:second destroyed:second ");
}

TEST_F(LifeCycleTest, WhatIsDestroyedMovesNobody) {
    SceneObject& parent = world.Create("P");
    for (const char* name : {"A", "B", "C"}) world.Create(name, &parent);
    const Ref<SceneObject> object = &parent.Child(0);
    object->Destroy();
    // A destroyed object has left its parent's children; reordering it must not put it back.
    object->SetLastSibling();
    object->SetFirstSibling();
    ASSERT_EQ(parent.ChildCount(), 2);
    EXPECT_EQ(parent.Child(0).Name() + parent.Child(1).Name(), "BC");

    SceneObject& hidden = Family();
    hidden.Child(0).Get<Witness>()->react = [](Witness& self, const std::string& hook) {
        if (hook == "created:") self.Object().Destroy();
    };
    // Leaving the hidden parent shows the child, whose creation hook destroys it in the middle of
    // the move.
    world.Keep(hidden.Child(0));  // shown without its parent
    EXPECT_EQ(hidden.ChildCount(), 0);
}

TEST_F(LifeCycleTest, WhatIsAddedToTheDestroyedNeverLives) {
    const Ref<SceneObject> parent = &world.Create("P");
    parent->Destroy();
    const Ref<SceneObject> child = &world.Create("C", &*parent);
    const Ref<Witness> witness = &child->Add<Witness>();
    child->SetParent(nullptr);
    EXPECT_FALSE(child);
    EXPECT_FALSE(witness);
    EXPECT_EQ(Diary(), "");
    application.Step(0.1);
    EXPECT_FALSE(child.IsReadable());
}

TEST_F(LifeCycleTest, WhatIsLeftOfARemovedSceneCanBeUsedUntilTheEndOfTheFrame) {
    Scene& scene = world.AddScene("Street");
    world.SetActiveScene(scene);
    const Ref<SceneObject> object = &world.Create("O");
    const Ref<Witness> witness = &object->Add<Witness>();
    world.RemoveScene(scene);
    Diary();
    // These calls on destroyed things have to pass quietly, without a second round of hooks.
    object->SetActive(false);
    witness->SetEnabled(false);
    object->Destroy();
    EXPECT_EQ(Diary(), "");
    application.Step(0.1);
    EXPECT_FALSE(object.IsReadable());
}

TEST_F(LifeCycleTest, CopiesPointIntoThemselves) {
    const TextNode text = TextNode::Parse(R"(
name: Lamp
components: [ { Witness: { label: lamp } } ]
children: [ { name: Bulb, components: [ { Witness: { label: bulb } } ] } ]
)",
                                          "lamp.yaml");
    RegisterComponents<Witness>();
    const std::unique_ptr<SceneObject> lamp = ReadObject(text, {});
    EXPECT_EQ(Diary(), "loaded:lamp loaded:bulb ") << "a template doesn't live";
    SceneObject& copy = world.Adopt(Clone(*lamp));
    EXPECT_EQ(copy.Name(), "Lamp(Clone)");
    // Cloning loads the copy's own components; creation and enabling follow when the world adopts
    // it.
    EXPECT_EQ(Diary(), "loaded:lamp loaded:bulb created:lamp enabled:lamp created:bulb enabled:bulb ");
}

}  // namespace
}  // namespace Velmora
