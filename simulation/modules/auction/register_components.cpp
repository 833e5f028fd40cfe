/*
 * Declares the settings entities of the auction house, each with a single module for its tables,
 * and registers their provider as a component. The templates differ only in the name and the
 * module, as the rest of the id is put together in one helper.
 */
#include "engine/scene/component_type.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

namespace {

class GameEntityAuctionHouseTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Settings("AUCTION_SETTINGS").With<AuctionSettingsModule>();
        Settings("ROOMSERVICE_SETTINGS").With<RoomProviderMatchingParameterModule>();
        Settings("ROOMCONTENT_SETTINGS").With<RoomContentParameterModule>();
        Settings("ROOM_AI_BEHAVIOUR").With<RoomAiBehaviourModule>();
        Settings("BOT").With<AuctionBotModule>();
    }

    // Places the name under TEMPLATE and AUCTIONHOUSE and pairs that id with the GameSettings
    // type. It returns the template by reference so that With can be chained onto the call.
    GameEntityTemplate& Settings(std::string_view name) {
        return Add(
            {GameEntityTypes::GameSettings, UniqueId::Create<Tags::TEMPLATE, Tags::AUCTIONHOUSE>(name)});
    }
};

}  // namespace

void RegisterSimulationModulesAuctionComponents() {
    RegisterComponents<GameEntityAuctionHouseTemplateServiceProvider>();
}

}  // namespace Velmora
