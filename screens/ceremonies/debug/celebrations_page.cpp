/*
 * Draws debug buttons that toggle a level gauge on the main canvas, deposit experience and upgrade
 * cards of the active city. The cards come from an inventory that is requested by message on each
 * draw and kept in a member when the answer arrives. An upgrade button queues the ceremony, then
 * requests the upgrade, then adds the view.
 */
#include "screens/ceremonies/debug/celebrations_page.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/assets/template.h"
#include "engine/ui/ui_rect.h"
#include "messages/cards.h"
#include "messages/currency.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void CelebrationsPage::Draw(DebugMenuContext& context) {
    DrawGauge(context);
    DrawUpgrades(context);
}

void CelebrationsPage::DrawGauge(DebugMenuContext& context) {
    if (context.AddButton("Level gauge on/off")) {
        // The toggle relies on the reference testing false once its object is destroyed, as
        // nothing here resets it.
        if (gauge)
            gauge->Destroy();
        else
            gauge = &Application::Current()
                         .Get<Assets>()
                         .Get<Template>("Celebrations/PlayerLevel")
                         ->Instantiate(&ViewManager::Instance().MainUICanvasRectTransform().Object());
    }
    if (context.AddButton("Gain 150 experience")) {
        Bus().Send(
            TransactionRequest{.transaction = {TransactionTypes::Deposit, 150, CurrencyType::Experience}});
    }
}

void CelebrationsPage::DrawUpgrades(DebugMenuContext& context) {
    // Asked each time: the city, or the whole game, may have changed.
    Off<CityInventoryResponse>();
    On<CityInventoryResponse>([this](const auto& response) { inventory = response.cityInventory; });
    ProcessMessages();
    Send(ActiveCityInventoryRequest{});
    // Before the first answer there is nothing to list. While the queue is busy, a new ceremony
    // would have to wait although its view is added at once.
    if (!inventory || !CeremonyQueueServiceProvider::IsIdle()) return;

    context.AddHeader("Upgrade on the whole screen (costs coins)");
    for (const auto& [id, entity] : inventory->AllCards()) {
        // Cards that aren't buildings, have no copies or are at their highest level get no button.
        const auto& card = entity->Require<CardModule>();
        if (!entity->GetModule<BuildingModule>() || card.CopiesCount() == 0 || card.HasReachedMaxLevel())
            continue;
        if (!context.AddButton("Upgrade " + id.RawValue())) continue;
        Send(EnqueueCeremony{.ceremony = std::make_shared<CardUpgradeCeremony>(entity)});
        Broadcast(UpgradeRequest{.cardEntity = entity});
        ViewManager::Instance().AddView(View::CardUpgradeCeremonyView);
    }
}

}  // namespace Velmora
