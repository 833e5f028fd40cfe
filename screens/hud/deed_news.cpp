/*
 * Tells the player about a utility lot that lacks nothing but its price. When loading ends or the
 * inventory changes, the utility lots are requested, and the answer picks the first that qualifies
 * and has not been told. OnUpdate then holds it until the city has been at rest long enough.
 */
#include "screens/hud/deed_news.h"

#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "messages/cards.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "services/localization/localization_service.h"
#include "services/localization/number_localization.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

// True for a lot that can be unlocked, needs cards, has a price above zero and whose card is still
// new.
bool WaitsForMoneyAlone(const GameEntity& lot) {
    PropertyUpdatedData state;
    state.StartRefresh(lot);
    const CardModule& card = lot.Require<CardModule>();
    return state.propertyLockState == PropertyLockState::Unlockable && state.cardNumberMax > 0 &&
           card.PurchasePrice().amount > 0 && card.IsNew();
}

}  // namespace

void DeedNews::SetupCommunicatorCallback() {
    OnAny<GameLoadingFinishedNotice, ActiveInventoryUpdated>([this] {
        Send(EntityInInventoryRequest{.uniqueIds = {ConstsFilter::Utility},
                                      .idMatchRequirement = TagMatchResultType::MatchFull});
    });
    On<EntityInInventoryResponse>([this](const EntityInInventoryResponse& lots) {
        const auto found = std::ranges::find_if(lots.content, [this](const GameEntityPtr& lot) {
            return WaitsForMoneyAlone(*lot) && !told.contains(lot->ContentId());
        });
        // Each answer replaces the waiting lot, or clears it if none qualifies, and the rest is
        // counted anew.
        news = found != lots.content.end() ? *found : nullptr;
        rest.Begin();
    });
}

void DeedNews::OnUpdate() {
    constexpr double LongEnough = 4;  // a toast would replace that of a city problem
    if (!news || !rest.HasLasted(LongEnough)) return;
    const GameEntityPtr lot = std::exchange(news, nullptr);
    // The lot may have been bought or looked at during the wait. It is then dropped without being
    // marked as told, so a later answer may pick it again.
    if (!WaitsForMoneyAlone(*lot)) return;
    told.insert(lot->ContentId());
    const auto text = [](const std::string& key, const std::vector<std::string>& items = {}) {
        return LocalizationService::GetDynamicValue(key, items);
    };
    const std::string price = NumberLocalization::FormatNumberInString(
        NumberFormatType::Full, false, std::to_string(lot->Require<CardModule>().PurchasePrice().amount));
    Send(DirectNotification{
        .requestMessage = text("HUD_DEED_NEWS", {text(lot->Require<InfoModule>().Name()), price}),
        .requestSubtext = text("HUD_DEED_WAY", {text("PROPERTIES_SERVICES")})});
}

}  // namespace Velmora
