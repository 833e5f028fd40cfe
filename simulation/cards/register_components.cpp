/*
 * Registers the level, copies and purchased status of a card as values that can be asked for by
 * card id.
 */
#include "engine/robot/robot_words.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {
namespace {

template <class Value>
void AddCardValue(std::string name, Value (CardModule::*read)() const) {
    // The lookup runs at each question, not at registration. Without a service or such a card the
    // answer is a default RobotValue.
    RobotWords::AddValueOf(std::move(name), [read](const std::string& id) {
        const auto service = CardInventoryService::ExistingInstance();
        const GameEntityPtr card = service ? service->FindCard(UniqueId(id)) : nullptr;
        return card ? (card->Require<CardModule>().*read)() : RobotValue();
    });
}

}  // namespace

void RegisterSimulationCardsComponents() {
    AddCardValue("level of", &CardModule::Level);
    AddCardValue("copies of", &CardModule::CopiesCount);
    AddCardValue("purchased", &CardModule::Purchased);
}

}  // namespace Velmora
