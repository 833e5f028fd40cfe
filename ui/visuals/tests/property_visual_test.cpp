#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

// One that lacks its picture would look like any lot for buildings, without an error.
TEST(PropertyVisual, EachStationAndServiceHasAPictureOfItsOwn) {
    PlayedGame game;
    const Assets& assets = game.GetApplication().Get<Assets>();
    for (const char* kind : {"Property_Railroad", "Property_Utility"}) {
        const auto lots = game.Ask(RequestEntities({UniqueId(kind)}, TagMatchResultType::MatchFull)).content;
        EXPECT_GE(lots.size(), 4u);
        for (const GameEntityPtr& lot : lots)
            EXPECT_TRUE(assets.Has<Template>("PropertyVisual/" + lot->ContentId().RawValue()))
                << lot->ContentId().RawValue();
    }
}

}  // namespace
}  // namespace Velmora
