/*
 * Takes an object from a pool and gives it back, watching its collider and the callback, and tries
 * to recycle once the pool is gone.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/space/collider.h"
#include "spare/core/pool/poolable_object.h"

namespace Velmora {
namespace {

TEST(PoolableObject, SwitchesWhatItIsToldTo) {
    TestGame game;
    SceneObject original("Bird");
    original.Add<PoolableObject>();
    original.Add<SphereCollider>();
    Pool<PoolableObject> pool(1, original);
    const Ref<PoolableObject> bird = pool.Acquire();
    int returned = 0;
    bird->onDeallocate = [&] { ++returned; };
    EXPECT_TRUE(bird->Object().Get<Collider>()->IsEnabled());
    bird->Recycle();
    EXPECT_EQ(returned, 1);
    EXPECT_FALSE(bird->Object().Get<Collider>()->IsEnabled());
    // Only colliders are switched by default, so the object itself stays active.
    EXPECT_TRUE(bird->Object().IsActive());
    EXPECT_TRUE(pool.Acquire()->Object().Get<Collider>()->IsEnabled());
    pool.Destroy(true);
    EXPECT_THROW(bird->Recycle(), StateError);
}

TEST(PoolableObject, StaysBehindWhenItsPoolIsGone) {
    TestGame game;
    auto pool = std::make_unique<Pool<PoolableObject>>(1, game.Add<PoolableObject>().Object());
    const Ref<PoolableObject> object = pool->Acquire();
    pool.reset();
    // The object is still there without its pool, so the call reaches it and throws.
    EXPECT_THROW(object->Recycle(), StateError);
}

}  // namespace
}  // namespace Velmora
