/*
 * Shows the auctions on offer as a row of pooled slots and leads from a tap to the chosen auction.
 * ShowComponent takes a slot from the pool for each entity, fills it and marks it as open or
 * finished; Clean gives the slots back. A tap goes from the slot through onSelectAuction to the
 * lobby, which checks the coins before the handler hears of it. Filling and recycling a slot must
 * stay paired, because the first registers locations that the second removes.
 */
#include "features/auction/screen/lobby_state.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/locations.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/help/help_popups.h"

namespace Velmora {

// --- a slot ---

void AuctionHouseLobbySlot::Describe(Description& slot) {
    using Self = AuctionHouseLobbySlot;
    AuctionHouseRewardSlot::Describe(slot);
    slot.Add<&Self::button, &Self::followUpPrice, &Self::txtStartingPrice>();
}

void AuctionHouseLobbySlot::OnCreated() {
    // Attached once per slot and kept through recycling, so OnTap has to check for itself whether
    // the slot is open.
    button->clicked.Add(this, &AuctionHouseLobbySlot::OnTap);
}

void AuctionHouseLobbySlot::InitializeCard(const GameEntityPtr& entity, const Auction& auction) {
    AuctionHouseRewardSlot::InitializeCard(entity);
    cardEntity = entity;
    auctionId = auction.id;
    minBid = auction.minBidCosts.at(entity->ContentId());
    txtStartingPrice->SetNumber(static_cast<std::int64_t>(minBid));
    // Both ids come from the card, so they change with each use of the slot; they are stored
    // because OnDeallocate needs the same ones to unregister.
    buttonUniqueIdLocation = UniqueId(entity->ContentId()).AddTag(Tags::MenuAuction);
    priceUniqueIdLocation = UniqueId(entity->ContentId()).AddTag(Tags::MenuAuctionCardPrice);
    RegisterUniqueIdLocationMessage::Send(buttonUniqueIdLocation, &button->Object());
    RegisterUniqueIdLocationMessage::Send(priceUniqueIdLocation, &txtStartingPrice->Object());
}

void AuctionHouseLobbySlot::OnDeallocate() {
    UnregisterUniqueIdLocationMessage::Send(buttonUniqueIdLocation);
    UnregisterUniqueIdLocationMessage::Send(priceUniqueIdLocation);
    // A slot back in the pool must not answer a tap that comes late.
    isActive = false;
    Object().SetActive(false);
}

void AuctionHouseLobbySlot::SetButtonActive(bool active) {
    isActive = active;
    // This changes only the look; the flag is what stops the tap.
    button->Object().GetRect()->SetGrey(!active);
}

void AuctionHouseLobbySlot::OnTap() {
    if (!isActive) return;
    // The callback must be set by now, as an empty std::function throws when called. The lobby
    // sets it before it opens the slot.
    onSelectAuction(cardEntity, auctionId, minBid);
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {buttonUniqueIdLocation});
}

// --- the lobby ---

void AuctionHouseLobbyStateComponent::Describe(Description& lobby) {
    using Self = AuctionHouseLobbyStateComponent;
    lobby.Add<&Self::lobbySlotBlueprint, &Self::cardPanel, &Self::emptyNote, &Self::closeButton, &Self::help,
              &Self::txtExpirationTime, &Self::locStringInsufficientSoftCurrency, &Self::leaveConfirm,
              &Self::refreshAuction>();
}

void AuctionHouseLobbyStateComponent::OnAndroidBackButton() {
    // Back closes an open help popup first and leaves the lobby only on the next press.
    help->Object().IsActive() ? help->Close() : CloseView();
}

void AuctionHouseLobbyStateComponent::RegisterDelegates() {
    // Built here and not with the component, because the blueprint and the panel must be filled in
    // first.
    lobbySlotsPool.emplace(POOL_SLOT_INSTANCES, *lobbySlotBlueprint, cardPanel, true);
    closeButton->clicked.Add(this, &AuctionHouseLobbyStateComponent::CloseView);
    handler->onAuctionExpirationCountdownTick.Add(this, [this](TimeSpan left) {
        TimeFormatter::SetTimerToText(*txtExpirationTime, left, AuctionTimeKeys);
    });
}

void AuctionHouseLobbyStateComponent::ShowComponent() {
    for (const GameEntityPtr& entity : handler->AuctionEntities()) {
        const Auction& auction = handler->FindAuction(*entity);
        AuctionHouseLobbySlot& slot = *currentLobbySlots.emplace_back(lobbySlotsPool->Acquire());
        // A recycled slot keeps its old place in the panel; moving each to the end makes the row
        // follow the order of the entities.
        slot.Object().SetLastSibling();
        slot.onSelectAuction = std::bind_front(&AuctionHouseLobbyStateComponent::SelectAuction, this);
        slot.InitializeCard(entity, auction);
        // Null when the player has no finished session of this auction, hence the test before
        // playerWon is read below.
        const AuctionSessionData* finished = handler->TryGetSavedSessionData(auction.id);
        // The lot may have been upgraded by other cards since, and one more would be money for nothing.
        if (finished || entity->Require<CardModule>().HasReachedMaxLevel()) {
            slot.DeactivateButton();
            slot.FollowUpPrice().Object().SetActive(false);
            slot.ShowWhatWasSold(*entity, auction);
            // A lot closed only because its card is at the highest level has no session, and so
            // shows the lose state.
            finished && finished->playerWon ? slot.ShowWinState() : slot.ShowLoseState();
        } else {
            slot.ActivateButton();
            // Must come before OnUpdate's ShowTotal, which adds the price stored here.
            slot.FollowUpPrice().Show(*entity, buffController.get());
            // The slot may still wear the banner of its last use.
            slot.HideBanner();
        }
    }
    emptyNote->SetActive(currentLobbySlots.empty());
    topHudPanel->SetVisible(true);
    AudioService::Post(refreshAuction);
}

void AuctionHouseLobbyStateComponent::OnUpdate() {
    // The coins can change while the lobby is open, so the totals and their colours are renewed on
    // each update.
    for (const auto& slot : currentLobbySlots) slot->FollowUpPrice().ShowTotal(slot->MinBid(), Coins());
}

void AuctionHouseLobbyStateComponent::Clean() {
    // The list is emptied before the slots go back, so none can be recycled twice; a slot that is
    // already gone is skipped.
    for (const auto& slot : std::exchange(currentLobbySlots, {})) {
        if (slot) lobbySlotsPool->Recycle(*slot);
    }
}

void AuctionHouseLobbyStateComponent::SelectAuction(const GameEntityPtr& entity, const std::string& auctionId,
                                                    std::uint64_t minBid) {
    // An open slot doesn't promise enough coins: the price is checked only on the tap.
    if (resourceHudWidget->HasEnoughSoftCurrency(minBid)) return handler->SelectAuction(entity, auctionId);
    TellOfLack(CurrencyType::SoftCurrency, locStringInsufficientSoftCurrency);
}

void AuctionHouseLobbyStateComponent::CloseView() {
    AudioService::Post(leaveConfirm);
    closeView();
}

}  // namespace Velmora
