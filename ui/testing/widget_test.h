/*
 * Gives widget tests a running game and builds their objects from text. Author parses the text,
 * resolves it with the game's templates and puts the object below the test's canvas.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"
#include "engine/text/text_node.h"

namespace Velmora {

// The running game with a canvas of the test's own above everything else.
struct WidgetTest : testing::Test {
    explicit WidgetTest(PlayedGameSetup setup = {}) : game(std::move(setup)) {}

    SceneObject& Author(const std::string& text) { return Adopt(text, &canvas); }
    Assets& GetAssets() { return game.GetApplication().Get<Assets>(); }

    PlayedGame game;

private:
    SceneObject& Adopt(const std::string& text, SceneObject* parent) {
        return game.GetWorld().Adopt(ReadObject(TextNode::Parse(text, "test"), TemplatesOf(GetAssets())),
                                     parent);
    }

    // Must stay declared after game: the initializer calls Adopt, which needs the world and the
    // assets of the game.
    SceneObject& canvas = Adopt("{ name: Test, components: [ Canvas: { order: 100000 } ] }", nullptr);
};

}  // namespace Velmora
