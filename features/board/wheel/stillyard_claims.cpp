/*
 * Runs a spin from payment to prize, and ends the day of wheels whose date is over. A paid spin
 * parks its completion, asks for a withdrawal and goes on when the answer comes; a spin that costs
 * nothing goes straight on, and a watched ad takes its own route. The routes meet in FinishSpin,
 * which fills the coffer and reports. The won card then waits until ClaimReward or a reset passes
 * it to Award.
 */
#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "features/board/wheel/stillyard_modules.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "messages/analytics_events.h"
#include "messages/local_notifications.h"
#include "messages/rewards.h"
#include "simulation/entities/equivalences.h"

namespace Velmora {

namespace {

void Complete(const IStillyardController::Completion& completion, bool hasSucceeded) {
    if (completion) completion(hasSucceeded ? TransactionStatus::Succeeded : TransactionStatus::Failed);
}

// Caps the amount at INT32_MAX before the cast, so 3,000,000,000 is reported as 2,147,483,647 and
// not as a negative number.
int ForAnalytics(std::uint64_t amount) {
    return static_cast<int>(std::min<std::uint64_t>(amount, INT32_MAX));
}

}  // namespace

// A second spin before the first card is claimed would pass that card over.
bool StillyardServiceProvider::PrepareSpin() {
    // The optional itself marks a payment under way, so even an empty completion blocks a second
    // spin.
    if (!CityProvider() || pendingTransactionCompletion) return false;
    CityProvider()->EnsureCardAreGenerated();
    return HasCardsToClaim() && !HasRewardToClaim();
}

void StillyardServiceProvider::TryPaidClaiming(Completion completion) {
    if (!PrepareSpin()) return Complete(completion, false);
    pendingTransactionCompletion = std::move(completion);
    if (HasFreeClaimAvailable())
        Send(UpdateLocalNotificationMessage{.notificationId = NotificationId::STILLYARD_AVAILABLE});
    CityProvider()->ConsumeFreeClaim();

    // The price follows from the claim count and not from the flag just set, so a free spin is one
    // whose row has a spinCost of 0.
    const Currency cost = NextDrawCost();
    if (cost.amount == 0) return FinishClaimTransaction(TransactionStatus::Succeeded);
    Send(TransactionRequest{.transaction = {TransactionTypes::Withdrawal, cost}});
}

void StillyardServiceProvider::FinishClaimTransaction(TransactionStatus status) {
    // The member is emptied before the completion runs, so the completion may itself start another
    // spin.
    const Completion completion = *std::exchange(pendingTransactionCompletion, std::nullopt);
    const bool isPaid = status == TransactionStatus::Succeeded && HasCardsToClaim();
    if (isPaid) {
        // Must come before FinishSpin, which needs a waiting card and a claim count that includes
        // this spin.
        CityProvider()->ConsumePaidClaim();
        FinishSpin(false);
    }
    MarkAsNeedsSaving();
    Complete(completion, isPaid);
}

void StillyardServiceProvider::ClaimWithAd(bool isAdWatched, Completion completion) {
    // Without a watched ad PrepareSpin isn't called, so no set is drawn.
    const bool spins = isAdWatched && PrepareSpin() && HasAdClaimAvailable();
    if (spins) {
        CityProvider()->ConsumeAdClaim();
        FinishSpin(true);
        MarkAsNeedsSaving();
    }
    Complete(completion, spins);
}

void StillyardServiceProvider::FinishSpin(bool isBonus) {
    // The gain goes in first, so the amount reported for a payout card includes this spin's share.
    coffer.ReceiveCurrency(NextCofferGain());

    const StillyardDay& day = CityProvider()->Day();
    const int index = RewardIndex();
    const UniqueId& card = day.generatedCardIds.at(index);
    // The count already includes a paid spin, so -1 finds the price just paid: with a count of 3
    // it asks for index 2.
    const Currency cost = GetClaimCost(-1);
    const bool isPayout = card.Is(ConstsFilter::TaxPayout);
    AnalyticsMessage::Send(std::make_shared<AnalyticsStillyardClaimed>(
        day.claimCount, isBonus,
        index < std::ssize(day.generatedSlotIds) ? day.generatedSlotIds[index].RawValue() : "",
        card.Is(Tags::StillyardType) ? "" : card.RawValue(),
        isPayout ? ForAnalytics(coffer.GetCurrencyAmount(CurrencyType::SoftCurrency)) : 0,
        !isBonus && cost.type == CurrencyType::HardCurrency ? ForAnalytics(cost.amount) : 0));
}

void StillyardServiceProvider::ClaimReward(Completion completion) {
    const bool isWaiting = HasRewardToClaim();
    if (isWaiting) Award(*CityProvider()->ConsumeRewardClaim());
    Complete(completion, isWaiting);
}

void StillyardServiceProvider::Award(const GameEntity& card) {
    const auto collect = [this](const UniqueId& what) {
        GameActionMessage::Broadcast<Tags::Collect>(Communicator(), {what});
    };
    const auto grant = [this](const UniqueId& id, std::uint64_t quantity) {
        Send(Synchronous(RewardContainerOf<StoreAvailableRewardDirect>(id, {{id, quantity}})));
    };
    const UniqueId& id = card.ContentId();
    const auto* tax = card.GetModule<StillyardCardModule>();
    if (!tax) {
        collect(ConstsFilter::Stillyard);
        grant(id, 1);
        return;
    }

    const Currency value = tax->GetRewardCurrency(CityLevel());
    if (id.Is(ConstsFilter::TaxPayout)) {
        // The card gives just the currency type; the amount is what the withdrawal takes out of
        // the coffer.
        grant(CurrencyEquivalence::ConvertToUniqueId(value.type), coffer.WithdrawCurrency(value.type).amount);
        collect(ConstsFilter::TaxPayout);
        return;
    }
    for (const UniqueId& kind : {ConstsFilter::IncomeTax, ConstsFilter::LuxuryTax}) {
        if (id.Is(kind)) collect(kind);
    }
    coffer.ReceiveCurrency(value);
}

// Not while a spin is being paid for, which belongs to the old set, nor while nobody could take a card.
void StillyardServiceProvider::RequestReset() {
    if (!isPlayable || pendingTransactionCompletion) return;
    for (const auto& [city, wheel] : cityProviders) {
        if (!wheel->CheckExpiry()) continue;
        // A card still waiting is awarded before the reset, so that the player doesn't lose it
        // with the old set.
        if (wheel->HasRewardToClaim()) Award(*wheel->ConsumeRewardClaim());
        wheel->ResetCardSet();
        if (city == activeCity) Broadcast(StillyardReset{});
    }
}

}  // namespace Velmora
