// Purchases and upgrades. The card changes only after the wallet has paid.

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "messages/currency.h"
#include "messages/player.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/cards/card_reports.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "simulation/player/economy_events.h"

namespace Velmora {
namespace {

// Carries along what the response needs: the card to release and the step that the payment allows.
struct CardPayment : TransactionMultipleRequest {
    UniqueId card;
    std::function<void()> onPaid;
};

// A refusal goes to the log only. Whoever sent the request gets no reply.
void Refuse(const UniqueId& card, std::string_view reason) {
    DebugTools::LogRefusal("Refused to buy or upgrade {0}: {1}", card, reason);
}

bool IsAtMaxLevel(const GameEntity& entity) {
    const auto& card = entity.Require<CardModule>();
    return entity.Require<UpgradeModule>().IsMaxLevel(card, card.Level());
}

}  // namespace

void CardInventoryService::SetupPurchaseCallbacks() {
    On(&CardInventoryService::InitiatePropertyPurchasing);
    On(&CardInventoryService::InitiateUpgrade);
    On(&CardInventoryService::OnAuctionPropertyPurchaseUpgrade);
    On<MarkUnlockedPropertiesAsPurchasedMessage>(&CardInventoryService::OnMarkUnlockedPropertiesAsPurchased);
    On<TransactionResponse>([this](const TransactionResponse& response) {
        const CardPayment& payment = response.RequestAs<CardPayment>();
        // Released before anything else, so a card can be tried again after a failed payment, and
        // onPaid may itself start the next payment for it.
        cardsBeingPaid.erase(payment.card);
        if (response.status != TransactionStatus::Succeeded)
            return Refuse(payment.card, "the payment failed");
        payment.onPaid();
    });
}

void CardInventoryService::Pay(const UniqueId& card, std::vector<Transaction> withdrawals,
                               std::function<void()> onPaid) {
    // The insertion fails while a payment for the card is still open. Without this, two quick
    // upgrades would both be priced at the same level and both be paid. The card must be in the
    // set before the request goes out, because the response takes it out again.
    if (!cardsBeingPaid.insert(card).second) return Refuse(card, "it is being paid for already");
    CardPayment payment;
    payment.transactions = std::move(withdrawals);
    payment.card = card;
    payment.onPaid = std::move(onPaid);
    Send(Synchronous(std::move(payment)));
}

// Only the inventory's own entity is saved; a screen may hold one from before a change of city.
GameEntityPtr CardInventoryService::HeldCardFor(const GameEntityPtr& entity) const {
    // A null entity is looked up with an empty id instead of being dereferenced.
    const UniqueId id = entity ? entity->ContentId() : UniqueId();
    GameEntityPtr held = FindCard(id);
    if (!held) Refuse(id, "it is in no inventory");
    return held;
}

// --- purchases ---

void CardInventoryService::InitiatePropertyPurchasing(const PurchasePropertyRequest& request) {
    // A missing player is an error of the caller and throws, whereas a card that isn't held is
    // merely refused.
    if (!request.playerProxy) throw ArgumentError("A purchase needs the player who pays");
    const GameEntityPtr entity = HeldCardFor(request.cardEntity);
    if (!entity) return;
    // A negative amount would pass the check for enough copies and then be subtracted, which adds
    // copies. The request is kept because the reply waits for the payment.
    Purchase(entity, *request.playerProxy, std::max(request.cardAmount, 0),
             [this, entity, request = Keep(request)] { Reply(*request, {.propertyEntity = entity}); });
}

// Checks first, then has the wallet pay, and takes the copies and sets the status only in the
// callback. The callback holds the entity, so the card outlives a wait for the payment. An empty
// onPurchased is allowed.
void CardInventoryService::Purchase(const GameEntityPtr& entity, const IPlayerProxy& player, int copies,
                                    std::function<void()> onPurchased) {
    const UniqueId& id = entity->ContentId();
    const auto& card = entity->Require<CardModule>();
    if (card.Purchased()) return Refuse(id, "it is the player's already");
    if (!card.MeetsResourceRequirement(player.WalletLocked())) return Refuse(id, "not enough money");
    if (card.CopiesCount() < copies) return Refuse(id, "not enough copies");

    std::vector<Transaction> withdrawals;
    // One withdrawal for each currency between Nothing and Max, both left out. Requirements of
    // zero aren't filtered, so all currencies are in the one payment and it succeeds or fails for
    // the card as a whole.
    for (int type = CurrencyType::Nothing + 1; type < CurrencyType::Max; ++type) {
        withdrawals.emplace_back(TransactionTypes::Withdrawal, card.ResourcePurchaseRequirements()[type],
                                 static_cast<CurrencyType::Enum>(type));
    }
    Pay(id, std::move(withdrawals), [this, entity, copies, onPurchased = std::move(onPurchased)] {
        entity->Require<CardModule>().DecreaseCardAmount(copies);
        ExecutePurchase(*entity);
        if (onPurchased) onPurchased();
    });
}

// Takes neither money nor copies and checks nothing, so callers must have settled both. Paid
// purchases and properties marked as purchased meet here.
void CardInventoryService::ExecutePurchase(const GameEntity& entity) {
    auto& card = entity.Require<CardModule>();
    // Set before the broadcasts, so that listeners already find the card purchased.
    card.SetPurchasedStatus(true);
    for (Inventory& inventory : GetAllValidProviders()) inventory.MarkAsNeedsSaving();
    GameActionMessage::BroadcastSynchronous<Tags::Purchase>(Communicator(), {card.GetExtendedId()}, -1);
    AnalyticsMessage::Send(std::make_shared<AnalyticsPropertyPurchased>(entity.ContentId().RawValue()));
    Broadcast(ActiveInventoryUpdated{});
}

void CardInventoryService::OnMarkUnlockedPropertiesAsPurchased() {
    const Inventory* inventory = FindInventory(activeInventoryId);
    if (!inventory) return;
    for (const GameEntityPtr& entity : inventory->FindAll(ConstsFilter::Property)) {
        const auto& card = entity->Require<CardModule>();
        const auto* unlock = entity->GetModule<UnlockabilityModule>();
        // A property without an unlock module is passed over, and not treated as unlocked.
        if (card.Purchased() || !unlock || !unlock->Satisfied() || card.HasReachedMaxLevel()) continue;
        ExecutePurchase(*entity);
        Send(PropertyPurchaseCeremonyTriggerMessage{.property = entity});
    }
}

void CardInventoryService::OnAuctionPropertyPurchaseUpgrade(const AuctionPropertyPurchaseUpgrade& won) {
    // The city comes from the property itself, since an auction may be for another city than the
    // active one. Unlike FindCard, this doesn't fall back on the active inventory.
    const Inventory* inventory = FindInventory(UniqueId::Filter(Tags::CityName, won.property));
    const GameEntityPtr entity = inventory ? inventory->Find(won.property) : nullptr;
    if (!entity || entity->Type() != GameEntityTypes::Property || !won.playerProxy) return;

    const auto& card = entity->Require<CardModule>();
    // The first win buys the property, with the copies that its requirement asks for and no
    // callback. A later win raises its level.
    if (!card.Purchased()) return Purchase(entity, *won.playerProxy, card.CardPurchaseRequirement(), {});
    if (IsAtMaxLevel(*entity)) return;
    const Price price = entity->Require<UpgradeModule>().GetCurrencyCost(card, buffController.get());
    const std::uint64_t coins = won.playerProxy->WalletLocked().GetCurrencyAmount(CurrencyType::SoftCurrency);
    // Too few coins end the matter here without a word in the log. ExecuteUpgrade works out the
    // price again and has the wallet pay.
    if (coins >= price.finalCost) ExecuteUpgrade(entity);
}

// --- upgrades ---

void CardInventoryService::InitiateUpgrade(const UpgradeRequest& request) {
    if (const GameEntityPtr entity = HeldCardFor(request.cardEntity)) ExecuteUpgrade(entity);
}

// Whether there are enough copies is for the sender to check: an auction upgrades without them.
void CardInventoryService::ExecuteUpgrade(const GameEntityPtr& entity) {
    if (IsAtMaxLevel(*entity)) return Refuse(entity->ContentId(), "it is at its highest level");
    const auto& card = entity->Require<CardModule>();
    const auto& upgrade = entity->Require<UpgradeModule>();
    const Price price = upgrade.GetCurrencyCost(card, buffController.get());
    // Worked out before the payment, while the card still has its old level. After the upgrade the
    // same call could give the cost of the next level.
    const int copies = static_cast<int>(upgrade.GetCardCost(card));
    Pay(entity->ContentId(), {{TransactionTypes::Withdrawal, price.finalCost, CurrencyType::SoftCurrency}},
        [this, entity, copies] { UpgradeCard(entity, copies); });
}

void CardInventoryService::UpgradeCard(const GameEntityPtr& entity, int copies) {
    auto& card = entity->Require<CardModule>();
    // From level 3 with 12 copies and a cost of 5, the card goes to level 4 with 7 copies. Both
    // change in one call, so no listener sees the new level with the old copies.
    card.SetLevelAndCopiesCount(card.Level() + 1, card.CopiesCount() - copies);
    for (Inventory& inventory : GetAllValidProviders()) inventory.MarkAsNeedsSaving();

    Broadcast(UpgradeCompleted{.cardEntity = entity});
    Broadcast(UpdateDisplayedCurrency{});
    const UniqueId city = UniqueId::Filter(Tags::CityName, entity->ContentId());
    GameActionMessage::Broadcast<Tags::Upgrade>(Communicator(), {card.GetExtendedId(), city}, 1);
    // The level is read after the change, so this reports the one just reached.
    GameActionMessage::Broadcast<Tags::UpgradeToLevel>(Communicator(), {card.GetExtendedId(), city},
                                                       card.Level());
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsCardUpgraded>(entity->ContentId().RawValue(), ToString(entity->Type()),
                                                entity->Require<InfoModule>().Tier(), card.Level()));
    CardReports::SendCardStatsGameActionMessages(Communicator(), *entity);
}

}  // namespace Velmora
