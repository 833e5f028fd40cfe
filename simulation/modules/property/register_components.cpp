/*
 * Declares the modules that together form a property card, from its texts and level numbers to
 * unlocking, upgrades and auctions. The provider only lists them;
 * RegisterSimulationModulesPropertyComponents makes it known.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/auction/auction_price_modules.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

namespace {

class GameEntityPropertyTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        // PropertyModule starts without a neighbourhood, so it adds no colour bonus until
        // SetNeighbourhood is called.
        Add(GameEntityTypes::Property)
            .With<InfoModule, PropertyModule, CardModule, UnlockabilityModule, UpgradeModule,
                  AuctionPriceModule, AuctionWeightsModule>();
    }
};

}  // namespace

void RegisterSimulationModulesPropertyComponents() {
    RegisterComponents<GameEntityPropertyTemplateServiceProvider>();
}

}  // namespace Velmora
