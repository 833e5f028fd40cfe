/*
 * Registers makers for all portraits and large icons under keys by folder, without drawing any of
 * them yet. Model recipes have to be added before, since the list is walked here once.
 */
#include "art/doll/doll.h"
#include "art/modelling/models.h"
#include "art/portraits/portrait.h"
#include "engine/assets/records.h"
#include "engine/graphics/shapes/icons.h"

namespace Velmora {

namespace {

constexpr Vector2 CityAngle{26, -32}, PeopleAngle{4, 10};

// Once drawn they stay: lists show the same few again and again.
void AddSprite(Assets& assets, const std::string& key, std::function<Sprite()> draw) {
    // The cache sits behind a shared pointer, so copies of the maker share one sprite.
    assets.AddMaker<Sprite>(key,
                            [draw = std::move(draw), kept = std::make_shared<std::shared_ptr<Sprite>>()] {
                                if (!*kept) *kept = std::make_shared<Sprite>(draw());
                                return *kept;
                            });
}

}  // namespace

void RegisterArtPortraitsAssets(Assets& assets) {
    for (const ModelRecipe& model : ModelRecipes()) {
        // Refers to the recipe itself, so the list must stay in place as long as the assets do.
        AddSprite(assets, "Portraits/" + model.name, [&model] {
            return DrawPortrait(model.name, [&model] { return MakeModel(model.name); }, CityAngle);
        });
    }

    AddRecordKind<DollLook>(assets, ".doll.yaml");
    for (const std::string& key : assets.Keys<DollLook>("Dolls/")) {
        for (const auto& [folder, make] :
             {std::pair("Portraits", &MakeDoll), std::pair("Faces", &MakeDollHead)}) {
            // Swaps the folder and keeps the slash: "Dolls/Baker" becomes "Portraits/Baker" and
            // "Faces/Baker".
            AddSprite(assets, folder + key.substr(key.find('/')), [&assets, key, make] {
                return DrawPortrait(
                    key, [&assets, key, make] { return make(*assets.Get<DollLook>(key)); }, PeopleAngle);
            });
        }
    }

    for (const std::string_view icon : IconSheet::Names()) {
        if (!IconSheet::IsPanel(icon))
            AddSprite(assets, "Large/" + std::string(icon),
                      [icon] { return DrawLargeIcon(std::string(icon)); });
    }
}

}  // namespace Velmora
