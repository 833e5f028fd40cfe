/*
 * Runs many small worlds whose hooks act at random and checks that each component still gets its
 * hooks in a valid order. RandomWorld makes a few changes before each frame; Mortal components
 * record their own state, note a fault when a hook comes at the wrong time, and then call React,
 * which may change the world again from inside that hook. Hooks reach their world through the
 * static current, so one world runs at a time. Random choices come from one seeded generator,
 * which lets a failing seed be run again.
 */
#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/maths/random.h"
#include "engine/routine/routine.h"
#include "engine/scene/assembly.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

// Worlds in which hooks create, move, switch and destroy at random, and sometimes fail. Whatever happens,
// each component gets its hooks in a sound order. A failure names the seed of its world.
class RandomWorld {
public:
    explicit RandomWorld(int seed) : random(seed) { current = this; }
    ~RandomWorld() { SetLogPrinted(true); }

    std::string Run() {
        SetLogPrinted(false);  // of the errors that are part of it
        {
            // The inner scope ends the application before the faults are returned, so what goes
            // wrong while it is torn down counts too.
            Application application;
            for (int frame = 0; frame < 60; ++frame) {
                for (int i = 0; i < 4; ++i) Act();
                application.Step(0.02);
            }
        }
        return faults;
    }

    static inline RandomWorld* current = nullptr;

private:
    class Mortal : public Component {
    public:
        // A component that was never created passes as well: both flags are still false.
        ~Mortal() override { Expect(!isEnabled && !isAlive, "freed alive"); }
        void OnCreated() override {
            Expect(!wasCreated, "created twice");
            // wasCreated stays set after destruction, so a late second creation is caught. The
            // flags change before React, which may throw or set off further hooks on this
            // component.
            wasCreated = isAlive = true;
            if (Object().IsActive() && current->Chance(3)) StartRoutine(*this, Wander(this));
            current->React();
        }
        void OnEnabled() override {
            Expect(isAlive && !isEnabled, "enabled at a wrong time");
            isEnabled = true;
            current->React();
        }
        void OnStart() override {
            Expect(isEnabled && !isStarted, "started at a wrong time");
            isStarted = true;
            current->React();
        }
        void OnUpdate() override { CheckTurn(lastUpdate); }
        void OnLateUpdate() override { CheckTurn(lastLateUpdate); }
        void OnDisabled() override {
            Expect(isEnabled, "disabled twice");
            isEnabled = false;
            current->React();
        }
        void OnDestroyed() override {
            Expect(isAlive && !isEnabled, "destroyed at a wrong time");
            isAlive = false;
            current->React();
        }

    private:
        static void Expect(bool isTrue, const char* fault) {
            // Collected rather than thrown, since an error from a hook is an expected part of the
            // run.
            if (!isTrue) current->faults += std::string(fault) + "; ";
        }
        void CheckTurn(std::int64_t& last) {
            const std::int64_t frame = Application::Current().GetClock().FrameCount();
            // At most one call per frame: a repeat in frame 7 finds last at 7 and fails. Update
            // and late update keep separate counters.
            Expect(isStarted && isEnabled && last < frame, "updated at a wrong time");
            last = frame;
            current->React();
        }
        static Routine Wander(Mortal* self) {
            // Writes to the component even when the routine is ended at a co_await, so routines
            // have to end before their component is freed.
            AtScopeEnd atEnd([self] { ++self->steps; });
            for (;; ++self->steps) {
                co_await (current->Chance(3) ? EndOfFrame() : NextFrame());
                current->React();
            }
        }

        bool wasCreated = false, isAlive = false, isEnabled = false, isStarted = false;
        std::int64_t lastUpdate = -1, lastLateUpdate = -1;
        int steps = 0;
    };

    int Roll(int sides) { return random.Range(0, sides); }
    bool Chance(int oneIn) { return Roll(oneIn) == 0; }

    void React() {
        // At most four changes nest. Act catches Error, so the depth comes back down even when a
        // hook fails.
        if (depth < 4 && Chance(6)) {
            ++depth;
            Act();
            --depth;
        }
        if (Chance(50)) throw StateError("a hook that fails");
    }

    // Also one that was destroyed in this frame, now and then.
    SceneObject* Pick() {
        std::erase_if(objects, [](const auto& object) { return !object.IsReadable(); });
        if (objects.empty()) return nullptr;
        const Ref<SceneObject>& object = objects[Roll(static_cast<int>(objects.size()))];
        // Once rolled, a living object is always returned, a destroyed one that can still be read
        // one time in four.
        return object || Chance(4) ? &object.Get() : nullptr;
    }

    void Act() {
        SceneObject *const object = Pick(), *const other = Pick();
        try {
            if (object && !Chance(5))
                Change(*object, other);
            else if (objects.size() < 60)
                Add(Application::Current().GetWorld().Create("Object", object)).Add<Mortal>();
        } catch (const Error&) {  // it asked for something impossible, or one of the hooks failed
        }
    }

    void Change(SceneObject& object, SceneObject* other) {
        World& world = Application::Current().GetWorld();
        const std::vector<Ref<Component>> components = object.Components();
        Component* const component =
            components.empty() ? nullptr : components[Roll(static_cast<int>(components.size()))].TryGet();
        // Ten of the twelve sides have a case of their own; 10 and 11 share the default, so
        // switching activity comes up twice as often.
        switch (Roll(12)) {
            case 0:
                return object.Destroy();
            case 1:
                return world.DestroyLater(object, 0.05);
            case 2:
                return object.SetParent(other, Chance(2));
            case 3:
                return object.SetSiblingIndex(Roll(3));
            case 4:
                return world.Keep(object);
            case 5:
                // Limits the growth from copies of copies; of each copy only the root is put on
                // the list.
                if (object.CountBelow() < 8 && objects.size() < 60) Add(world.Adopt(Clone(object), other));
                return;
            case 6:
                if (components.size() < 4) object.Add<Mortal>();
                return;
            case 7:
                if (component) component->SetEnabled(!component->IsEnabled());
                return;
            case 8:
                if (component) world.Destroy(*component);
                return;
            case 9:
                if (Chance(4)) world.AddScene("Scene");
                // Scenes() leaves out the scene of kept objects, whose removal would throw.
                if (Chance(4) && !world.Scenes().empty()) world.RemoveScene(*world.Scenes().front());
                return;
            default:
                return object.SetActive(!object.IsActiveSelf());
        }
    }

    SceneObject& Add(SceneObject& object) {
        objects.push_back(&object);
        return object;
    }

    Random random;
    std::vector<Ref<SceneObject>> objects;
    std::string faults;
    int depth = 0;
};

TEST(RandomLives, HooksComeInOrderWhateverTheyDo) {
    ExpectLog("a hook that fails");
    for (int seed = 0; seed < 200; ++seed) ASSERT_EQ(RandomWorld(seed).Run(), "") << "seed " << seed;
}

}  // namespace
}  // namespace Velmora
