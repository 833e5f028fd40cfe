/*
 * Builds a prop from text, shows it stores of different fullness and compares the coin counts.
 * Then it checks that a pickup empties the stack at once and that the thrown copies disappear
 * later.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "spare/core/city/currency_collectable.h"
#include "spare/world/effects/floating_currency_prop.h"

namespace Velmora {
namespace {

struct Till : ICurrencyCollectable {
    explicit Till(std::uint64_t amount) : amount(amount) {}
    std::uint64_t MinimumAmountCollectable() const override { return 100; }
    std::uint64_t MaximumAmountCollectable() const override { return 1100; }
    std::uint64_t AmountCollectable() const override { return amount; }
    std::uint64_t amount;
};

TEST(FloatingCurrencyProp, AStackOfCoinsShowsHowFullAStoreIs) {
    PlayedGame game({.waitsUntilPlayable = false});
    const TextNode text = TextNode::Parse(
        "{name: Stack, components: [FloatingCurrencyProp: {coinBlueprint: City/Plate}]}", "stack");
    SceneObject& object =
        game.GetWorld().Adopt(ReadObject(text, TemplatesOf(game.GetApplication().Get<Assets>())));
    game.GetWorld().Keep(object);
    FloatingCurrencyProp& stack = *object.Get<FloatingCurrencyProp>();
    // Lets OnStart build the coins that the pickup needs.
    game.Step(2);
    // The minimum itself shows nothing, and 101 shows the first coin. 590 is above 100, 200 and
    // 400, so it shows three. 390 comes last to show that the count also falls, and leaves two
    // coins for the pickup.
    for (const auto& [amount, coins] : {std::pair(100, 0), {101, 1}, {590, 3}, {1100, 5}, {390, 2}}) {
        const Till till(amount);
        stack.UpdateCurrencyDisplay(&till);
        EXPECT_EQ(stack.CoinCount(), coins) << amount;
    }
    stack.CoinPickupAnimation();
    EXPECT_EQ(stack.CoinCount(), 0);
    // Five coins of the stack and two thrown copies.
    EXPECT_EQ(object.ChildCount(), 7);
    // Longer than the 2.7 seconds that a copy exists.
    game.Wait(3);
    EXPECT_EQ(object.ChildCount(), 5);
}

}  // namespace
}  // namespace Velmora
