/*
 * Takes a card's price in two halves joined by the pending queue: Charge notes the card and sends
 * a withdrawal, and the response handler marks it as paid for, has the city saved and lets the
 * wealth fly. A response is matched to its card by order alone, so the answers have to come in the
 * order of the requests.
 */
#include "world/placement/building_purchase.h"

#include "core/save/save_messages.h"
#include "messages/currency.h"
#include "messages/flying_props.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

void BuildingPurchase::Charge(std::shared_ptr<GameEntity> card, bool showsWealth) {
    CardModule& module = card->Require<CardModule>();
    module.SetNotNew();
    if (module.WasPaidFor()) return;

    if (!Communicator().HasCallback<TransactionResponse>()) On(&BuildingPurchase::OnTransactionResponse);
    // Read before the card is moved into the queue, which leaves the parameter null.
    const Currency price = module.PurchasePrice();
    // Queued before the request goes out, since the handler takes the front without asking whether
    // there is one.
    pending.push_back({std::move(card), showsWealth});
    Send(TransactionRequest{.transaction = {TransactionTypes::Withdrawal, price}});
}

void BuildingPurchase::OnTransactionResponse(const TransactionResponse& response) {
    const auto [card, showsWealth] = pending.front();
    pending.pop_front();
    if (response.status != TransactionStatus::Succeeded) return onRefused(*card);

    card->Require<CardModule>().SetAsPaidFor();
    // The wallet and the city save at once. Without the card's record a kill would make it cost a second time.
    Broadcast(MandatorySaveMessage{});
    Broadcast(UpdateDisplayedCurrency{});
    if (!showsWealth) return;
    Send(InstantiateFlyingVfxFromBuilding{.buildingUniqueId = card->ContentId(),
                                          .duration = FLYING_WEALTH_DURATION,
                                          .quantity = card->Require<BuildingModule>().GetWealth(),
                                          .widgetType = WidgetType::Wealth});
}

}  // namespace Velmora
