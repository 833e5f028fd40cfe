/*
 * Adds the robot's step, which requests the offers shop from the running shop module and then
 * signals a store update.
 */
#include "store/core/debug/market_step.h"

#include "engine/robot/steps.h"
#include "store/core/game_store.h"

namespace Velmora {

namespace {

void OpenMarket(Robot&, const TextNode&) {
    GameStore::RunningShop()->GetAvailableShopItem(SHOPID_OFFERS, true);
    GameStore::Instance()->SignalStoreUpdate();
}

}  // namespace

void AddMarketStep() {
    RobotWords::AddStep({"open market", {}, OpenMarket});
}

}  // namespace Velmora
