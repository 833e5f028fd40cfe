/*
 * Turns the rent of a property's buildings into coins over time. Earnings are not counted tick by
 * tick: they are worked out from the time since the last wallet change, and GenerateRentIntoWallet
 * banks them up to the capacity and moves that timestamp. Whatever changes production, capacity or
 * the timestamp must bank first, or the past would be paid at the new rate. The questions about
 * collectable rent do the same sum without touching the wallet.
 */
#include <algorithm>
#include <limits>

#include "core/actions/game_action_cache.h"
#include "core/time/time_service.h"
#include "engine/maths/rounding.h"
#include "messages/buffs.h"
#include "messages/city.h"
#include "simulation/city/simulation_city.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/equivalences.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/property/property_module.h"

namespace Velmora {

namespace {

constexpr float SecondsPerHour = 3600;

// Sixty times a sixtieth must make a whole coin, although in floating point it may fall a hair short.
std::uint64_t WholeCoins(double amount) {
    // The addition is tiny beside a coin: 11.9999999999 becomes 12, while 11.99 still gives 11.
    return Truncate<std::uint64_t>(amount + 1e-9);
}

}  // namespace

// Production and capacity change only here, after the time so far was banked at the old ones.
void SimulationProperty::CalculateCurrencyProduction() {
    GenerateRentIntoWallet();
    // The house that a lot starts with earns nothing until the lot is the player's.
    const int earning = IsPropertyOwned() ? buildingProduction : 0;
    // Buildings that bring 10 with a city factor of 1.25 make 12.5, which the rounding turns into
    // 12. A negative result counts as 0.
    production = std::max(Round<int>(City()->GetRentBonusFactor() * static_cast<float>(earning)), 0);
    // Capacity is hours times hourly rent, so 8 hours at 12 hold 96 coins before the neighbourhood
    // bonus. The module is used unchecked, so the property needs its card by now.
    capacity = propertyModule->WithNeighbourhoodBonus(
        Truncate<std::uint64_t>(GetRentProductionTimeSpan() * static_cast<float>(production)), Level());
    // A boost raises the hourly figure but not the capacity, so a boosted property fills sooner.
    const IBuffController* buffs = BuffController();
    metrics.hourlyCurrencyProduction =
        static_cast<float>(buffs ? buffs->BoostRent().RetrieveBoostedRent(*entity, production) : production);
}

float SimulationProperty::GetRentBonusFactor() const {
    // The factor is looked up again only when the level has changed. Without a module the last
    // known value is returned.
    if (propertyModule && rentBonusFactorLevel != Level()) {
        rentBonusFactorLevel = Level();
        rentBonusFactorValue = propertyModule->GetGeneratedRentBonus(rentBonusFactorLevel);
    }
    return rentBonusFactorValue;
}

float SimulationProperty::GetRentProductionTimeSpan() const {
    return propertyModule ? propertyModule->GetRentProductionTimeSpan(Level()) : 0;
}

SimulationProperty::Earnings SimulationProperty::EarningsUntil(DateTime now) const {
    // The minimum timestamp means that no time has been set yet; counting from it would pay for
    // centuries.
    if (production <= 0 || lastWalletChangeTimestamp == DateTime::Min()) return {};
    Earnings earnings = unpaidFractions;
    // A timestamp in the future counts as no time at all, so rent can't shrink.
    earnings.base += std::max((now - lastWalletChangeTimestamp).TotalHours(), 0.0) * production;
    if (const IBuffController* buffs = BuffController()) {
        // Boosts are evaluated over the whole stretch instead of at the present rate, so one that
        // ended midway still pays for its own part.
        earnings.boosts +=
            buffs->BoostRent().EvaluateCurrencyGenerated(*entity, production, lastWalletChangeTimestamp, now);
    }
    return earnings;
}

std::uint64_t SimulationProperty::GetMoneyGeneratedSinceLastAction(DateTime now) const {
    const Earnings earnings = EarningsUntil(now);
    // The two parts are rounded down separately, exactly as GenerateRentIntoWallet does, so the
    // amount shown is the amount banked.
    return WholeCoins(earnings.base) + WholeCoins(earnings.boosts);
}

std::uint64_t SimulationProperty::GetMaxRentFillRateInSeconds() const {
    // Without production it never fills, which the largest number expresses; GetSecondsUntilFull
    // answers -1 in that case.
    if (HourlyCurrencyProduction() == 0) return std::numeric_limits<std::uint64_t>::max();
    return Truncate<std::uint64_t>(static_cast<float>(capacity) / HourlyCurrencyProduction() *
                                   SecondsPerHour);
}

float SimulationProperty::GetSecondsUntilFull() const {
    if (HourlyCurrencyProduction() <= 0) return -1;
    // The inner minimum keeps the unsigned subtraction from wrapping when the wallet holds more
    // than a capacity that has since dropped. Coins not yet banked don't count here.
    const std::uint64_t room =
        capacity - std::min(capacity, wallet.GetCurrencyAmount(GENERATED_CURRENCY_TYPE));
    return static_cast<float>(room) / HourlyCurrencyProduction() * SecondsPerHour;
}

std::uint64_t SimulationProperty::RentCurrentlyCollectable() const {
    const std::uint64_t generated = GetMoneyGeneratedSinceLastAction(TimeService::UtcNowTime());
    return std::min(capacity, wallet.GetCurrencyAmount(GENERATED_CURRENCY_TYPE) + generated);
}

bool SimulationProperty::IsRentCollectable() const {
    const std::uint64_t collectable = RentCurrentlyCollectable();
    if (collectable == 0) return false;
    const float share = propertyModule->GetRequiredCapacityPercentageToShowDoober();
    // The threshold is rounded down: a share of 0.2 of 96 is 19.2, so 19 coins are enough. For
    // tiny capacities it becomes 0, hence the separate test for zero above.
    return collectable >= Truncate<std::uint64_t>(share * static_cast<float>(capacity));
}

bool SimulationProperty::IsMaxRentCapacity() const {
    const std::uint64_t collectable = RentCurrentlyCollectable();
    return collectable != 0 && collectable >= capacity;
}

void SimulationProperty::GenerateRentIntoWallet() {
    // The timestamp stays as it is on this return, so the time before the city starts earning
    // remains due and is paid by a later call.
    if (!IsBound() || !City()->IsEarning()) return;
    const DateTime now = TimeService::UtcNowTime();
    const Earnings earnings = EarningsUntil(now);
    const std::uint64_t base = WholeCoins(earnings.base);
    const std::uint64_t boosts = WholeCoins(earnings.boosts);
    const std::uint64_t room =
        capacity - std::min(capacity, wallet.GetCurrencyAmount(GENERATED_CURRENCY_TYPE));

    if (const std::uint64_t added = std::min(room, base + boosts))
        wallet.ReceiveCurrency(added, GENERATED_CURRENCY_TYPE);
    // This also clears the fractions, so the new ones have to be stored after it.
    SetLastWalletChangeTimestamp(now);
    // Fractions of a coin are carried over only while there is room. At 12 an hour a minute brings
    // 0.2, which would be lost on frequent calls. Once the wallet is full, the rest is overflow
    // and is dropped.
    if (base + boosts < room) {
        unpaidFractions = {earnings.base - static_cast<double>(base),
                           std::max(earnings.boosts - static_cast<double>(boosts), 0.0)};
    }
}

void SimulationProperty::SetLastWalletChangeTimestamp(DateTime time) {
    lastWalletChangeTimestamp = time;
    unpaidFractions = {};
}

void SimulationProperty::UpdateRentProductionAndWallet() {
    if (IsPropertyOwned() && IsBound()) CalculateCurrencyProduction();
}

void SimulationProperty::CollectMoney() {
    if (!IsBound() || !City()->IsEarning()) return;
    GenerateRentIntoWallet();
    // A wallet above its capacity pays only the capacity; with 80 coins and a capacity of 64 the
    // player gets 64.
    const std::uint64_t amount = std::min(capacity, wallet.WithdrawCurrency(GENERATED_CURRENCY_TYPE).amount);
    Send(TransactionRequest{.transaction = {TransactionTypes::Deposit, amount, GENERATED_CURRENCY_TYPE}});
    GameActionMessage::Broadcast<Tags::Collect>(
        Communicator(), {CurrencyEquivalence::ConvertToUniqueId(GENERATED_CURRENCY_TYPE)},
        static_cast<double>(amount));
    MessageCache().Cache<Tags::Collect>(Communicator(), {cardModule->GetExtendedId(), City()->GetUniqueId()},
                                        static_cast<double>(amount));
    // Lets OnUpdate announce the next time that the rent is full.
    sentGameActionMessageForFullRent = false;
    City()->SendPropertyRentProgressions();
    Broadcast(PropertyMoneyCollected{.rentCollected = amount});
}

void SimulationProperty::OnUpdate() {
    // A clock that ran ahead was put right: rent goes on from now.
    lastWalletChangeTimestamp = std::min(lastWalletChangeTimestamp, TimeService::UtcNowTime());
    if (!CanSendFullRentGameActionMessage()) return;
    MessageCache().Cache<Tags::FullRent>(Communicator(), {cardModule->GetExtendedId()}, 1);
    // Without this the message would be cached again at each update while the rent waits.
    sentGameActionMessageForFullRent = true;
}

}  // namespace Velmora
