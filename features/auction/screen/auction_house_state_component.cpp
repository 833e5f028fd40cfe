/*
 * Lets the states of the auction screen read the player's wallet and the store's lock, and sends a
 * player who cannot pay either to the popup or to a plain toast.
 */
#include "features/auction/screen/auction_house_state_component.h"

#include "core/messaging/message_service.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

std::uint64_t AuctionHouseStateComponent::Coins() const {
    return player->WalletLocked().GetCurrencyAmount(CurrencyType::SoftCurrency);
}

bool AuctionHouseStateComponent::IsStoreUnlocked() const {
    // No module means that its entity or module was not found while loading; that counts as
    // locked.
    return gameStoreUnlockabilityModule && gameStoreUnlockabilityModule->Satisfied();
}

void AuctionHouseStateComponent::TellOfLack(const Currency& price, const std::string& toastKey,
                                            std::function<void(bool)> onAnswer) const {
    // On this path onAnswer is dropped uncalled, so a caller must not wait for it.
    if (!IsStoreUnlocked()) return DirectNotification::SendDefault(toastKey);
    Bus().Send(NotEnoughCurrencyPopupRequest{.currencyType = price.type,
                                             .missing = player->WalletLocked().MissingFor(price),
                                             .origin = ShopOrigin::AuctionHouse,
                                             .visitedFrom = "AuctionHouse",
                                             .onPopupActionExecuted = std::move(onAnswer)});
}

}  // namespace Velmora
