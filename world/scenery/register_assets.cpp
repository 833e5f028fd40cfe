/*
 * Registers city plans as a kind of asset and, for each plan under "Cities/", makers for its three
 * scenes. Plans come first because the loop asks for their keys. A maker does its work when
 * called, not here, so it holds copies of the names and a reference to assets, which must outlive
 * it.
 */
#include "engine/assets/authored_kind.h"
#include "engine/assets/scenes.h"
#include "world/scenery/city_check.h"
#include "world/scenery/city_plan.h"
#include "world/scenery/city_scenes.h"

namespace Velmora {

void RegisterWorldSceneryAssets(Assets& assets) {
    AddAuthoredKind<CityPlan>(assets, ".city.yaml", [](const TextNode& text, const std::string& name) {
        return std::make_shared<CityPlan>(CityPlan::Read(text, name));
    });
    const std::string folder = "Cities/";
    for (const std::string& city : assets.Keys<CityPlan>(folder)) {
        const auto addScene = [&](const std::string& suffix, TextNode (*write)(const CityPlan&)) {
            const std::string scene = "Scenes/" + city.substr(folder.size()) + suffix;
            if (assets.Has<SceneText>(scene)) return;  // one that is written by hand wins
            assets.AddMaker<SceneText>(scene, [&assets, city, scene, write] {
                const auto plan = assets.Get<CityPlan>(city);
                // Once per city is enough, so only the gameplay scene checks.
                if (write == WriteGameplayScene) CheckAgainstTables(*plan, assets);
                return std::make_shared<SceneText>(SceneText{write(*plan).Named(scene)});
            });
        };
        addScene("_Gameplay", WriteGameplayScene);
        addScene("_Visual", WriteVisualScene);
        addScene("_Lighting", WriteLightingScene);
    }
}

}  // namespace Velmora
