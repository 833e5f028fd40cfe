/*
 * Plays the game on a device with little memory and lands one building of each footprint in the
 * database. It checks that each landing adds an effect, that the segment's particle limit reaches
 * the effect, and that effects are gone after a while. Land goes the way of the game: size to id,
 * id to SpawnVFX message.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/device/device.h"
#include "engine/effects/particle_system.h"
#include "messages/city_visuals.h"
#include "schema/database/building_footprint.h"
#include "schema/tables/database_container.h"
#include "world/effects/particle_vfx_controller.h"

namespace Velmora {
namespace {

void Land(PlayedGame& game, const Vector2Int& size) {
    SpawnVFX dust;
    dust.vfxUniqueId = ParticleVFXController::GetSizeToId(size);
    game.Send(dust);
}

TEST(CityEffects, EachFootprintHasItsDustAndAWeakDeviceGetsLessOfIt) {
    PlayedGame game(
        {.prepare = [](Application& application) { application.Get<Device>().memoryMegabytes = 512; }});
    const auto container = game.GetApplication().Get<Assets>().Get<ProtocolDatabaseContainer>(
        "DatabaseBundle/BuildingFootprintDatabase");
    const auto table =
        std::static_pointer_cast<BuildingFootprintDatabase>(DatabaseUnpackerHelper::TryUnpack(*container));
    // The table has one row per line of a footprint, so the size of a building is gathered over
    // its rows. Rows at positionY 0 and 1 with 2 and 3 filled blocks give 3 by 2.
    std::map<std::string, Vector2Int> sizes;
    for (const BuildingFootprint& row : table->list) {
        const auto width =
            std::ranges::count_if(row.footprintBlockList, [](const auto& block) { return !block.empty(); });
        Vector2Int& size = sizes.try_emplace(row.uniqueId, 0).first->second;
        size = glm::max(size, Vector2Int(width, row.positionY + 1));
    }
    for (const auto& [building, size] : sizes) Land(game, size);
    game.Step(4);
    SceneObject& effects = *game.GetWorld().Find("Visuals/Effects/Active parent");
    // Buildings of equal size count separately, as each message makes its own clone.
    ASSERT_EQ(effects.ChildCount(), sizes.size());
    EXPECT_EQ(effects.Child(0).Find("Dust")->Get<ParticleSystem>()->maxCount, 20);
    EXPECT_FALSE(game.GetWorld().FindFirst<ParticleSystem>()->loops) << "no smoke from the cottage";

    // The expected log is announced before the message that causes it. A side of 10 gives the
    // empty id, which matches no effect.
    ExpectLog("Couldn't find particle system that matches the uniqueId");
    Land(game, {10, 2});
    // Long enough for the earlier effects to remove themselves; the failed landing added none.
    game.Wait(2);
    EXPECT_EQ(effects.ChildCount(), 0);
}

}  // namespace
}  // namespace Velmora
