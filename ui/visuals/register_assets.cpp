/*
 * Registers makers for the pictures on building cards, one for each building visual and card
 * folder. The template itself is built only when its maker runs.
 */
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/base/format.h"
#include "world/buildings/building_model.h"

namespace Velmora {

namespace {

std::shared_ptr<Template> MakeCardVisual(Assets& assets, const std::string& key,
                                         const std::string& building) {
    const std::shared_ptr<Template> visual = assets.Get<Template>(building);
    const Ref<BuildingModel> model = visual->Get<BuildingModel>();
    // The doubled braces come out as single ones, and only {0} is replaced. A building without a
    // model gets the general house picture.
    const std::string text = Format("template: Interface/Picture\ncomponents: [ Image: {{ sprite: {0} }} ]",
                                    model ? "Portraits/" + model->Portrait() : "Large/House");
    return std::make_shared<Template>(ReadObject(TextNode::Parse(text, key), TemplatesOf(assets)));
}

}  // namespace

// The picture on a building's card is the portrait of its model.
void RegisterUiVisualsAssets(Assets& assets) {
    for (const std::string& building : assets.Keys<Template>("BuildingVisual/")) {
        for (const char* folder : {"BuildMenuCardVisual", "BigCardVisual"}) {
            // The slash stays in the substring: "BuildingVisual/Bakery" gives
            // "BuildMenuCardVisual/Bakery" and "BigCardVisual/Bakery".
            const std::string key = folder + building.substr(building.find('/'));
            // A template that already exists under the key takes precedence over the portrait.
            if (assets.Has<Template>(key)) continue;
            assets.AddMaker<Template>(
                key, [&assets, key, building] { return MakeCardVisual(assets, key, building); });
        }
    }
}

}  // namespace Velmora
