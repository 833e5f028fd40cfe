/*
 * Gives animation tests an application they can fill from short texts and step by hand. A test
 * first reads assets, then puts an object on the stage, then steps, and compares what the actors
 * and the log wrote down. The order matters because objects name assets, and assets name clips.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/animation/animation_assets.h"
#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/register_components.h"
#include "engine/scene/assembly.h"
#include "engine/scene/world.h"

namespace Velmora {

// Writes down what it is told.
class Actor : public Component {
public:
    void Speak() { said.push_back("speak"); }
    void Count(int number) { said.push_back(std::to_string(number)); }
    void Leave() { Object().SetActive(false); }
    // Comes with each activation, so the entries also count how often an object was shown.
    void OnEnabled() override { said.push_back("shown"); }

    static void Describe(Description& actor) {
        using Self = Actor;
        actor.Add<&Self::opacity>();
        actor.Add("color", &Actor::GetColor, &Actor::SetColor);
        actor.AddOperation<&Self::Speak, &Self::Count, &Self::Leave>();
    }
    Color GetColor() const { return color; }
    void SetColor(const Color& value) { color = value; }

    float opacity = 1;
    Color color;
    std::vector<std::string> said;
};

// An application with one object "Stage", read from a text, and the log's warnings and errors.
class StageTest : public testing::Test {
protected:
    StageTest() {
        // Components and asset kinds have to be known before a derived fixture's constructor reads
        // its texts. Printing is a global setting, which the destructor turns on again for the
        // tests that follow.
        RegisterEngineComponents();
        AddAnimationKinds(application.Get<Assets>());
        RegisterComponents<Actor>();
        SetLogPrinted(false);
    }
    ~StageTest() override { SetLogPrinted(true); }

    // Adds assets from the lists "clips", "animators" and "timelines".
    void Read(const std::string& text) {
        const TextNode lists = TextNode::Parse(text, "movements.yaml");
        // Clips come first, since the lists read after them may refer to them by name.
        ReadAll<Clip>(lists.Find("clips"));
        ReadAll<AnimatorController>(lists.Find("animators"));
        ReadAll<Timeline>(lists.Find("timelines"));
    }
    template <class T>
    void ReadAll(const TextNode* list) {
        // A text may leave out lists it doesn't need.
        if (!list) return;
        for (const TextNode& text : list->Items()) {
            auto asset = std::make_shared<T>(T::Read(text, ""));
            application.Get<Assets>().Add(asset->name, asset);
        }
    }
    SceneObject& Put(const std::string& text) {
        // The world takes over the object read from the text, and the reference returned is to the
        // one in the world.
        return application.GetWorld().Adopt(ReadObject(TextNode::Parse(text, "stage.yaml"), {}));
    }
    void Step(double seconds, int times = 1) {
        for (int i = 0; i < times; ++i) application.Step(seconds);
    }

    Application application;
    // Declared before the listener, which writes into it, and so destroyed after it.
    std::vector<std::string> log;
    LogListener listener{[this](const LogEntry& entry) { log.push_back(entry.text); }};
};

}  // namespace Velmora
