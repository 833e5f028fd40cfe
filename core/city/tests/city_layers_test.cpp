/*
 * Builds one shop in three layers and checks that a search starts at the object itself, follows
 * the links downwards and never goes up.
 */
#include <gtest/gtest.h>

#include "core/city/city_layers.h"

namespace Velmora {
namespace {

struct SimulationShop : Tracked, IBuilding {};

template <class TBelow>
struct Layer : Tracked, IBuilding, ILayeredType<TBelow> {
    Ref<TBelow> below;
    Ref<TBelow> LayerBelow() const override { return below; }
    void SetLayerBelow(Ref<TBelow> layer) override { below = layer; }
    Ref<IBuilding> InLayerBelow() const override { return below; }
};
struct WorldShop : Layer<SimulationShop> {};
struct VisualShop : Layer<WorldShop> {};

TEST(CityLayers, FindEachOtherDownwards) {
    SimulationShop simulation;
    WorldShop world;
    VisualShop visual;
    visual.SetLayerBelow(&world);
    // The world shop has no link yet, so the search ends there with an empty handle.
    EXPECT_FALSE(visual.GetBuilding<SimulationShop>());
    world.SetLayerBelow(&simulation);
    // Even through the bare interface the search finds the visual shop itself first.
    const Ref<IBuilding> building = &visual;
    EXPECT_EQ(building->GetBuilding<VisualShop>(), Ref(&visual));
    EXPECT_EQ(building->GetBuilding<SimulationShop>(), Ref(&simulation));
    EXPECT_FALSE(world.GetBuilding<VisualShop>());
}

}  // namespace
}  // namespace Velmora
