/*
 * Gives each test an application of its own with a canvas, asset kinds and ways to make
 * rectangles, and fails the test if an error was logged while it ran. The members depend on their
 * order: the canvas is made from the application and world above it, and the listener comes last.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/base/log.h"
#include "engine/register_components.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui_assets.h"

namespace Velmora {

// A canvas of 1280 by 720 units on a screen of as many pixels.
struct UiTest : testing::Test {
    Application application;
    World& world = application.GetWorld();
    SceneObject& root = MakeCanvas();
    std::vector<std::string> errors;
    // Made after the canvas, so errors logged while that is built aren't collected. It writes to
    // errors, which is declared before it and so outlives it.
    LogListener listener{[this](const LogEntry& entry) {
        if (entry.severity >= LogSeverity::Error) errors.push_back(entry.text);
    }};

    // The message is only evaluated when the check fails, so front() isn't reached on an empty
    // list.
    ~UiTest() override { EXPECT_TRUE(errors.empty()) << errors.front(); }

    SceneObject& MakeCanvas() {
        RegisterEngineComponents();
        Assets& assets = application.Get<Assets>();
        assets.AddRoot("content/assets");
        AddTemplateKind(assets);
        AddUiAssets(assets, "content/fonts");
        SceneObject& canvas = world.Create("Canvas");
        canvas.Add<Canvas>();
        return canvas;
    }

    // An authored object below the canvas, or below another one.
    SceneObject& Author(const std::string& text, SceneObject* parent = nullptr) {
        return world.Adopt(ReadObject(TextNode::Parse(text, "test"), TemplatesOf(application.Get<Assets>())),
                           parent ? parent : &root);
    }
    UiRect& AddRect(SceneObject& parent, const Vector2& size = {100, 100}) {
        UiRect& rect = world.Create("Rect", &parent).Add<UiRect>();
        rect.SetSize(size);
        return rect;
    }
    void SetScreen(int width, int height) {
        application.Get<Display>().GetWindow().SetSize(width, height);
        // A frame without time passing, so that the canvas has taken the new size when this
        // returns.
        application.Step(0);
    }
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) application.Step(1.0 / 60);
    }
};

}  // namespace Velmora
