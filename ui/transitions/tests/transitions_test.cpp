#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/canvases.h"
#include "ui/testing/widget_test.h"
#include "ui/transitions/transition_library.h"

namespace Velmora {
namespace {

using TransitionsTest = WidgetTest;

TEST_F(TransitionsTest, EachPlaysOnceAndRemovesItself) {
    Author("{ name: Eye, components: [ Camera: { isMain: true } ] }");
    SceneObject& screen = Author(
        "{ name: Screen, components: [ UiRect, TransitionCommunicationComponent: { transitionInType: "
        "ScreenshotBlur } ] }");
    const auto transitions = screen.Get<TransitionCommunicationComponent>();
    bool isFetched = false;
    transitions->Initialize(&screen, [&] { isFetched = true; });
    game.StepUntil([&] { return isFetched; });
    transitions->PlayTransitionOut();
    EXPECT_EQ(screen.ChildCount(), 0);

    const auto stills = [&] {
        return std::ranges::count(game.GetApplication().Get<Display>().Cameras(), "ScreenshotCamera",
                                  &Camera::Name);
    };
    transitions->PlayTransitionIn();
    transitions->PlayTransitionIn();
    EXPECT_EQ(stills(), 2);
    EXPECT_EQ(screen.ChildCount(), 2);
    game.Wait(0.6);
    EXPECT_EQ(stills(), 0);
    EXPECT_EQ(screen.ChildCount(), 0);
}

// A canvas near the city would stand in the picture that is taken of it.
TEST_F(TransitionsTest, WhatBlursAPictureStaysOutOfIt) {
    Author("{ name: Eye, components: [ Camera: { isMain: true } ] }");
    Author("{ name: Backdrop, components: [ UiRect, StillImage: { lens: Transitions/Lens } ] }");
    const auto& cameras = game.GetApplication().Get<Display>().Cameras();
    const auto lens = std::ranges::find_if(cameras, [](const Ref<Camera>& camera) {
        return camera->settings.target && camera->settings.target->Name() == "Still";
    });
    ASSERT_NE(lens, cameras.end());
    EXPECT_LT((*lens)->GetTransform().Position().y, -8000);
}

}  // namespace
}  // namespace Velmora
