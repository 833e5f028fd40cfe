/*
 * Checks the pool with plain objects, which log their hooks, and with components cloned from a
 * template in a test game. Both tests go through handing out, taking back and growing, and use the
 * sizes, logs and transforms to see which object came back and in what state.
 */
#include <gtest/gtest.h>

#include "core/pool/pool.h"
#include "core/testing/test_game.h"

namespace Velmora {
namespace {

// Adds one character per hook, so "i+-+" reads as made, handed out, taken back and handed out
// again.
struct Ball : IPoolable {
    std::string log;
    void Init(AbstractPool&) override { log += "i"; }
    void OnAllocate() override { log += "+"; }
    void OnDeallocate() override { log += "-"; }
    void Destroy() override { log += "x"; }
};

TEST(Pool, HandsOutAndTakesBack) {
    Pool<Ball> pool(3);
    EXPECT_EQ(pool.Size(), 3);
    // Three objects were made up front, so the fourth Acquire makes the pool grow.
    const auto a = pool.Acquire(), b = pool.Acquire(), c = pool.Acquire(), d = pool.Acquire();
    EXPECT_EQ(pool.Size(), 4);
    EXPECT_EQ(pool.AvailableItems(), 0);
    pool.Recycle(*a);
    pool.Recycle(*b);
    EXPECT_EQ(pool.Acquire(), b);
    EXPECT_EQ(b->log, "i+-+");
    // With a negative size the filling loop doesn't run, so the pool starts empty and b can't be
    // one of its own.
    Pool<Ball> other(-1);
    EXPECT_THROW(other.Recycle(*b), StateError);

    // Only a is waiting at this point, so it alone is told of the end; b is in use and spared.
    pool.Destroy(false);
    EXPECT_EQ(a->log, "i+-x");
    EXPECT_EQ(b->log, "i+-+");
    EXPECT_THROW(pool.Recycle(*b), StateError);
    EXPECT_THROW(pool.Acquire(), StateError);
}

struct Card : Component, IPoolable {};

TEST(Pool, ClonesATemplate) {
    TestGame game;
    SceneObject original("Card");
    // The template has no Card yet, and the constructor throws before it makes a container.
    EXPECT_THROW(Pool<Card>(1, original), ArgumentError);
    original.Add<Card>();
    Pool<Card> pool(2, original);
    const Ref<SceneObject> container = game.application.GetWorld().ActiveScene().Find("CardPool");
    ASSERT_TRUE(container);
    EXPECT_EQ(container->GetTransform().Position().x, -9999);

    SceneObject& table = game.application.GetWorld().Create("table");
    const Ref<Card> card = pool.Acquire();
    EXPECT_EQ(card->GetTransform().Position(), Vector3(0, 0, 0));
    card->Object().SetParent(&table);
    card->GetTransform().SetLocalScale({3, 3, 3});
    pool.Recycle(*card);
    EXPECT_EQ(card->Object().Parent(), container.TryGet());
    EXPECT_EQ(card->GetTransform().LocalPosition(), Vector3(0, 0, 0));
    EXPECT_EQ(pool.Acquire(), card);
    EXPECT_EQ(card->GetTransform().LocalScale(), Vector3(1, 1, 1));

    // Destroyed objects leave empty handles in the pool. TakeAvailable drops those until none is
    // left, and then Acquire makes a new clone.
    for (const auto& waiting : container->Children()) waiting->Destroy();
    EXPECT_TRUE(pool.Acquire()) << "a new one for those that are gone";
}

}  // namespace
}  // namespace Velmora
