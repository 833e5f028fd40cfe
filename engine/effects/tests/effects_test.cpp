/*
 * Tests effects in a running application, frame by frame, together with cameras, lights and
 * materials. Most objects are written as texts, as content would be, or come from templates, and
 * the tests then step the world and look at counts, places or pictures. A step is a sixtieth of a
 * second, so the expected numbers follow from rates and durations. Tests that need pieces open an
 * offscreen window first, because nothing is emitted without one.
 */
#include "engine/effects/line_renderer.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/trail_renderer.h"
#include "engine/graphics/material.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/rendering/built_in_assets.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/impulse_source.h"
#include "engine/rendering/material_text.h"
#include "engine/rendering/sunlight.h"
#include "engine/rendering/virtual_camera.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

struct EffectsTest : UiTest {
    // The built-in assets have to be there before a test spawns a template or reads a material.
    EffectsTest() { AddBuiltInAssets(application.Get<Assets>()); }

    void OpenWindow(bool draws = false) {
        application.Get<Display>().Open({.kind = WindowKind::Offscreen, .width = 160, .height = 90});
        application.Get<Display>().drawsFrames = draws;
    }
    SceneObject& Spawn(const std::string& text, SceneObject* parent = nullptr) {
        return world.Adopt(ReadObject(TextNode::Parse(text, "test"), TemplatesOf(application.Get<Assets>())),
                           parent);
    }
    // Counts what the renderer draws in one more frame. It turns drawing on and leaves it on, and
    // the world moves by that frame.
    int Drawn() {
        application.Get<Display>().drawsFrames = true;
        Step();
        return application.Get<Display>().GetRenderer().Statistics().items;
    }
};

TEST_F(EffectsTest, AnEffectPlaysAndRemovesItselfWhetherItIsSeenOrNot) {
    const auto countFrames = [&] {
        const Ref<SceneObject> effect = &Spawn(R"(
name: Bang
components: [ ParticleSystem: { duration: 0.2, burst: 5, life: [0.1, 0.3], removesItself: true } ]
children:
  - { name: Smoke, components: [ ParticleSystem: { duration: 0.5, rate: 20, life: 0.5 } ] }
)");
        int frames = 0;
        // The reference turns false once the object is destroyed, and the limit keeps a failure
        // from running forever.
        for (; effect && frames < 200; ++frames) Step();
        return frames;
    };
    const int unseen = countFrames();
    // Bang could end after 0.2 + 0.3 seconds, but it waits for Smoke, which takes 0.5 + 0.5. That
    // is 60 frames, and about one more until the object is gone.
    EXPECT_NEAR(unseen, 61, 2);
    OpenWindow();
    // Pieces that are really emitted must not change how long the effect lasts.
    EXPECT_EQ(countFrames(), unseen);
}

TEST_F(EffectsTest, EmissionCanBeHeldAndCapped) {
    OpenWindow();
    SceneObject& object = Spawn(R"(
name: Fountain
components: [ ParticleSystem: { loops: true, playsWhenShown: false, rate: 60, life: 10 } ]
children:
  - { name: Spray, components: [ ParticleSystem: { loops: true, playsWhenShown: false, rate: 60, life: 10 } ] }
)");
    const Ref<ParticleSystem> fountain = object.Get<ParticleSystem>(),
                              spray = object.Child(0).Get<ParticleSystem>();
    Step(10);
    EXPECT_EQ(fountain->Count(), 0);
    fountain->Play();
    Step(30);
    // Half a second at 60 a second gives 30 pieces. Spray has as many because Play reaches the
    // systems below, and a life of 10 keeps all of them in the air.
    EXPECT_NEAR(fountain->Count(), 30, 1);
    EXPECT_NEAR(spray->Count(), 30, 1);
    fountain->rateFactor = 0.5f;
    spray->emits = false;
    Step(30);
    // Half the rate adds 15 to the 30, while the held spray adds none and loses none.
    EXPECT_NEAR(fountain->Count(), 45, 1);
    EXPECT_NEAR(spray->Count(), 30, 1);
    fountain->rateFactor = 10;
    fountain->maxCount = 50;
    Step(30);
    // At 600 a second the 5 missing pieces come within a frame, and the limit holds from then on.
    EXPECT_EQ(fountain->Count(), 50);
    fountain->Stop();
    Step(30);
    // Stopping takes no piece away, so the fountain still plays; the spray was stopped along with
    // it.
    EXPECT_EQ(fountain->Count(), 50);
    EXPECT_TRUE(fountain->IsPlaying());
    EXPECT_FALSE(spray->IsEmitting());
}

TEST_F(EffectsTest, ABurstOfTheInterfaceCanPlayInTheWorld) {
    OpenWindow();
    Camera& camera = world.Create("Camera").Add<Camera>();
    camera.isMain = true;
    camera.GetTransform().SetPosition({0, 0, -10});
    SceneObject& burst = Author("template: Effects/Sparkles\nscale: [100, 100, 100]");
    Step(20);
    EXPECT_FALSE(root.Get<Canvas>()->Batches()[0]->IsEmpty());
    // Under a canvas the pieces are part of its batch and add no item to the scene.
    EXPECT_EQ(Drawn(), 0);
    burst.SetParent(nullptr);
    burst.GetTransform().SetPosition({0, 0, 0});
    burst.GetTransform().SetLocalScale({1, 1, 1});
    // Pieces keep the place and size they were born with, so those from the interface have to go
    // before the effect is looked at in the world.
    burst.Get<ParticleSystem>()->Clear();
    Step(20);
    EXPECT_EQ(Drawn(), 1);
    EXPECT_TRUE(root.Get<Canvas>()->Batches()[0]->IsEmpty());
}

TEST_F(EffectsTest, ACanvasOfItsOwnStaysWhereTheTemplateIsPut) {
    OpenWindow();
    SceneObject& hole = Author("{ name: Hole, components: [ UiRect, Image, Mask: { byPicture: true } ] }");
    for (SceneObject* parent : {&root, &hole}) {
        SceneObject& confetti = Author("template: Effects/Confetti", parent);
        EXPECT_EQ(confetti.GetRect()->AnchoredPosition(), Vector2(0, 0));
        Step(2);
        // Within the shape of a picture it is drawn by the canvas around it.
        const Ref<Canvas> canvas = parent == &root ? confetti.Get<Canvas>() : root.Get<Canvas>();
        // The batches are asked for before each reading, so that what the earlier steps changed is
        // already counted in before. One more step with moving pieces must then add exactly one
        // drawing.
        canvas->Batches();
        const int before = canvas->TimesDrawn();
        Step();
        canvas->Batches();
        EXPECT_EQ(canvas->TimesDrawn(), before + 1) << parent->Name();
    }
}

TEST_F(EffectsTest, ImpulsesShakeTheViewAndDieDown) {
    SceneObject& rig = world.Create("Rig");
    VirtualCamera& follower = world.Create("Camera").Add<VirtualCamera>();
    follower.follow = &rig;
    ImpulseSource& source = world.Create("Source").Add<ImpulseSource>();
    source.reach = 100;
    Step();
    // The camera has had a frame to settle behind the rig, so what moves it from here on is the
    // impulse.
    const Vector3 rest = follower.GetTransform().Position();
    source.Emit({0, 0, 500}, Up);
    Step(2);
    EXPECT_EQ(follower.GetTransform().Position(), rest) << "too far away";
    // The same impulse within reach has to lift the view by more than 0.05, and a second later the
    // view is back at exactly the old place, without a rest of the shake.
    source.Emit({0, 0, 0}, Up);
    Step(2);
    EXPECT_GT(follower.GetTransform().Position().y, rest.y + 0.05f);
    Step(60);
    EXPECT_EQ(follower.GetTransform().Position(), rest);
}

TEST_F(EffectsTest, ALightThatGoesLeavesTheOneBeforeIt) {
    const auto sun = [&](float intensity) -> SceneObject& {
        return Spawn("{ name: Sun, components: [ Sunlight: { sunIntensity: " + std::to_string(intensity) +
                     " } ] }");
    };
    const auto seen = [&] { return application.Get<Display>().GetRenderer().lighting.sunIntensity; };
    sun(0.5f);
    SceneObject& evening = sun(0.25f);
    // The light that came last wins, and it is not mixed with the first.
    EXPECT_EQ(seen(), 0.25f);
    OpenWindow();
    EXPECT_EQ(seen(), 0.25f) << "another window shows the same scene";
    evening.Destroy();
    EXPECT_EQ(seen(), 0.5f);
}

// Dialogs blur the city behind them: one frame of it is enough.
TEST_F(EffectsTest, AStillOfTheSceneOutlivesItsCamera) {
    OpenWindow(true);
    Camera& city = world.Create("City").Add<Camera>();
    city.isMain = true;
    city.settings.clearColor = Palette::Coral;
    const auto still = Texture::Target("Still", 32, 32);
    Camera& second = world.Create("Still").Add<Camera>();
    second.CopySettingsFrom(city);
    second.settings.target = still;
    Step();
    second.Object().Destroy();
    // If the still were drawn again, it would now turn teal. It has to keep the coral of the one
    // frame its camera lived for.
    city.settings.clearColor = Palette::Teal;
    Step(2);
    const Bitmap picture = application.Get<Display>().GetRenderer().ReadTarget(*still);
    EXPECT_EQ(picture.At(16, 16), Color32(Palette::Coral));
}

TEST_F(EffectsTest, MaterialsAreReadFromTexts) {
    const auto read = [&](const std::string& text) {
        return ReadMaterial(TextNode::Parse(text, "Juice"), "Juice", application.Get<Assets>());
    };
    const auto juice =
        read("shader: Liquid\nvalues: { _Fill: 0.5, _Color_0: Teal, _FluidTopPosition: [3, 4] }");
    EXPECT_EQ(juice->GetFloat("_Fill"), 0.5f);
    EXPECT_EQ(juice->GetColor("_Color_0"), Palette::Teal);
    // Two numbers are enough for a vector of four; the others become 0.
    EXPECT_EQ(juice->GetVector("_FluidTopPosition"), Vector4(3, 4, 0, 0));
    // A shader that doesn't exist, a value the shader doesn't have and a text that names no shader
    // are refused, each with an error.
    for (const char* wrong : {"shader: Water colour", "shader: Liquid\nvalues: { _Full: 1 }", "queue: 3000"})
        EXPECT_THROW(read(wrong), TextError) << wrong;
}

}  // namespace
}  // namespace Velmora
