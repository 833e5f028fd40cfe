/*
 * Opens a window for trying out the offer views on an auction that lives in memory. Open creates
 * the object from its template; OnStart gathers the player, the card and the sprites, and Begin
 * then wires the buttons. An accepted proposal changes the local auction and calls Show, which
 * refills the views from it.
 */
#include "features/auction/debug/auction_offer_sample.h"

#include "core/time/time_service.h"
#include "engine/assets/assets.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/entities.h"
#include "messages/player.h"
#include "screens/cards/menu_card.h"
#include "ui/libraries/sprite_library.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

// The card shown in the slot and the auction's one merchandise share this id.
constexpr const char* Lot = "AC_Property_Brown_Terrain02";
constexpr int SecondsToWait = 90;

Auction SampleAuction(const IPlayerProxy& player) {
    const UniqueId lot(Lot);
    const auto coins = [](std::uint64_t amount) { return Currency(CurrencyType::SoftCurrency, amount); };
    Auction auction{.participants = {{player.PlayerId(), player.Name(), player.Picture()},
                                     {"Bot-0", "", "PlayerToken_Silver_Kettle"},
                                     {"Bot-1", "", "PlayerToken_Silver_Lantern"}}};
    // Minimum price 100, content price 300 and buyout price 1000, in the order of the fields.
    auction.merchandises[lot].content = {lot, 1, coins(100), coins(300), coins(1000)};
    // Bot-1 bids twice, so the list of actions names one bidder more than once.
    for (const char* bot : {"Bot-1", "Bot-0", "Bot-1"})
        auction.actions[lot].emplace_back(bot, AuctionActionTypes::Bid, coins(100), 0, lot);
    return auction;
}

}  // namespace

void AuctionOfferSample::Describe(Description& sample) {
    using Self = AuctionOfferSample;
    sample.Add<&Self::popup, &Self::tab, &Self::waitingRoom, &Self::slot, &Self::banner, &Self::close>();
}

void AuctionOfferSample::Open() {
    Application::Current()
        .Get<Assets>()
        .Get<Template>("Auction/OfferSample")
        ->Instantiate(&ViewManager::Instance().MainUICanvasRectTransform().Object());
}

void AuctionOfferSample::OnStart() {
    close->clicked.Add(this, [this] { Object().Destroy(); });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { player = answer.playerProxy; });
    answers.Ask(RequestEntities({UniqueId(Lot)}), [this](const auto& answer) {
        slot->card->Initialize(answer.content.at(0), CardContext::AuctionHouseDefault);
    });
    // Begin dereferences the player, so it has to wait for the answers; the sprites are loaded
    // after them.
    answers.WhenAllAnswered([this] {
        SpriteLibraryInstanceExtensions::LoadSpriteLibrary(
            *this, UniqueId(SpriteLibraryConsts::Token),
            [this](SpriteLibraryInstance& tokens) { Begin(tokens); });
    });
}

void AuctionOfferSample::Begin(SpriteLibraryInstance& tokens) {
    popup->Setup();
    popup->SetSpriteLibrary(tokens);
    popup->SetPlayerReference(player);
    popup->bidButton->clicked.Add(this, [this] { Propose(AuctionActionTypes::Bid); });
    popup->buyoutButton->clicked.Add(this, [this] { Propose(AuctionActionTypes::Buyout); });
    tab->Setup(tokens);
    // Runs once below and again whenever the waiting room calls it. It replaces the auction, so
    // earlier proposals are gone.
    const auto beginAnew = [this] {
        auction = SampleAuction(*player);
        waitingRoom->Enter(TimeService::UtcNowEpochSeconds() + SecondsToWait);
        Show();
    };
    waitingRoom->Setup(beginAnew);
    beginAnew();
}

void AuctionOfferSample::Propose(AuctionActionTypes type) {
    // Set anew for each proposal, so the window accepts the type chosen last. The price is read on
    // acceptance, not when the window opens.
    popup->confirmationWindow->onAcceptedCallback = [this, type] {
        const UniqueId lot(Lot);
        auction.actions[lot].emplace_back(
            player->PlayerId(), type, Currency(CurrencyType::SoftCurrency, popup->CurrentBidPriceSelected()),
            0, lot);
        // No rules run here, so the status has to follow the added action by hand.
        auction.merchandises[lot].status =
            type == AuctionActionTypes::Bid ? OfferStatus::PlayerBidOnIt : OfferStatus::WasBoughtBySomeone;
        popup->confirmationWindow->Close();
        Show();
    };
    popup->confirmationWindow->Opened();
}

void AuctionOfferSample::Show() {
    popup->Fill(auction, UniqueId(Lot));
    popup->SetPlayerIconsThatBidOnMerchandise(UniqueId(Lot));
    tab->FillPlayers(auction.participants, player->PlayerId());
    banner->SetVisible(!auction.IsMerchandiseAvailable());
    banner->SetWonVisibility(true);
    banner->SetBoughtVisibility(false);
}

}  // namespace Velmora
