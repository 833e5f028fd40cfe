/*
 * Builds an overlay in which sample cards stand side by side under each CardContext. Open
 * instantiates the gallery template in the main canvas; OnStart asks for the sample entities, and
 * the answer in OnEntities fills one column after another. No card is laid out until that answer
 * arrives.
 */
#include "screens/cards/debug/card_gallery.h"

#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/base/enum.h"
#include "engine/ui/label.h"
#include "screens/cards/menu_card.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

struct Sample {
    const char* id;
    int copies;
    bool isPlaced = false;
};

// A card counts as purchased from one copy on: the cottage with 3 copies is, the bakery with 0
// isn't.
constexpr Sample Samples[] = {{"AC_House_s1_Cottage", 3, true},
                              {"AC_Business_s1_Bakery", 0},
                              {"AC_Decoration_s3_Garden", 0},
                              {"AC_Property_Brown_Terrain01", 2},
                              {"AC_Property_Utility_Electricity", 0}};

SceneObject& Place(const std::string& path, SceneObject& parent) {
    return Application::Current().Get<Assets>().Get<Template>(path)->Instantiate(&parent);
}

}  // namespace

void CardGallery::Open() {
    Place("Cards/Gallery", ViewManager::Instance().MainUICanvasRectTransform().Object());
}

void CardGallery::OnStart() {
    Object().Get<Button>()->clicked.Add(this, [this] { Object().Destroy(); });
    std::vector<UniqueId> ids;
    for (const Sample& sample : Samples) ids.emplace_back(sample.id);
    // Listens before it asks, so that an answer can't come too early to be heard.
    On(&CardGallery::OnEntities);
    Send(RequestEntities(ids));
}

void CardGallery::OnEntities(const GameEntityByIdResponse& response) {
    for (const CardContext context : EnumValues<CardContext>()) {
        SceneObject& column = Place("Cards/GalleryColumn", *Object().Find("Columns"));
        column.SetName(EnumName(context));
        column.GetBelow<Label>()->SetText(EnumName(context));
        for (const GameEntityPtr& entity : response.content) {
            // The row found is read at once, so the answer may hold only entities whose ids are in
            // Samples.
            const Sample& sample = *std::ranges::find(Samples, entity->ContentId().RawValue(), &Sample::id);
            auto& card = entity->Require<CardModule>();
            // Counts are set before Initialize, which draws the card from them.
            card.SetCopiesCount(sample.copies);
            card.SetPurchasedStatus(sample.copies > 0);
            auto* building = entity->GetModule<BuildingModule>();
            if (building) building->SetBuildingInstanceCount(sample.isPlaced);
            Place(building ? "Cards/BuildingCard" : "Cards/PropertyCard", column)
                .Get<MenuCard>()
                ->Initialize(entity, context);
        }
    }
}

}  // namespace Velmora
