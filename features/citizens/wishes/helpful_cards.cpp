#include "features/citizens/wishes/helpful_cards.h"

#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/needs/need_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

bool HelpfulCards::CanBring(float amount, const UniqueId& need, const UniqueId& lot,
                            GameEntityTypes type) const {
    const Ref<WorldProperty> plot = city ? city->FindProperty(lot) : nullptr;
    return plot && cards && std::ranges::any_of(cards->CardPerTypes().at(type), [&](const auto& card) {
               return Helps(*card, amount, need, *plot);
           });
}

bool HelpfulCards::Helps(const GameEntity& card, float amount, const UniqueId& need,
                         const WorldProperty& lot) const {
    const auto& owned = card.Require<CardModule>();
    const auto* needs = card.GetModule<INeedDependent>();
    if (!needs || owned.CopiesCount() < 1 || !card.Require<UnlockabilityModule>().Satisfied()) return false;
    const auto& dependencies = needs->GetNeedDependencies();
    const auto found = std::ranges::find(dependencies, need, [](const NeedDependency& dependency) {
        return dependency.data->NeedUniqueIdT();
    });
    if (found == dependencies.end()) return false;

    const Ref<WorldBuildingInstance> building = city->TryGetBuilding(card);
    if (building && &*building->Property() == &lot)
        return card.Require<UpgradeModule>().HasEnoughCardsToUpgrade(owned) &&
               static_cast<float>(GainForNextLevel(*found->data, owned.Level())) >= amount;
    if (building && !building->Property()->IsPropertyOwned()) return false;  // it comes with that lot
    return static_cast<float>(ValueForLevel(*found->data, owned.Level())) >= amount && HasRoomFor(lot, card);
}

}  // namespace Velmora
