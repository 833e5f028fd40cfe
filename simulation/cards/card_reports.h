#pragma once

#include "core/messaging/message_communicator.h"
#include "messages/evaluation_reports.h"
#include "simulation/cards/inventory.h"

// What missions, badges and the city want to know of an inventory.
namespace Velmora::CardReports {

// Its cards, its purchased properties, the levels of its cards, and what its cards yield at their level.
void Fill(ConditionEvaluationReport& report, const OwnReportBroadcast&, const Inventory& inventory);
void Fill(ConditionEvaluationReport& report, const PurchaseReportBroadcast&, const Inventory& inventory);
void Fill(ConditionEvaluationReport& report, const UpgradeToLevelReportBroadcast&,
          const Inventory& inventory);
void Fill(ConditionEvaluationReport& report, const ReachReportBroadcast&, const Inventory& inventory);

// A Reach action for everything that the card yields at its level.
void SendCardStatsGameActionMessages(MessageCommunicator& communicator, const GameEntity& entity);

IInventory::Cards PurchasedProperties(const Inventory& inventory);
// Buildings that wait to be placed, and spare copies of placed ones.
int NewBuildingsAndUpgradesCount(const Inventory& inventory);
std::uint64_t RemovedBuildingWealth(const Inventory& inventory);

}  // namespace Velmora::CardReports
