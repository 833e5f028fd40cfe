/*
 * Keeps one city's set of cards for the day: draws it, counts off spins and claims, and loads and
 * saves it. The record holds ids, and generatedCards holds the matching entities in the same
 * order, rebuilt whenever the pool or the record arrives. winOrder lists indices into both.
 * nextClaimIndex is the position in winOrder of the next draw, and lastClaimIndex the last one
 * settled. A spin moves the first and a claimed reward lets the second catch up, so a wider gap
 * between them means that a won card is waiting.
 */
#include "features/board/wheel/stillyard_city_service_provider.h"

#include <algorithm>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "features/board/wheel/card_set.h"
#include "features/board/wheel/stillyard_modules.h"
#include "features/board/wheel/stillyard_saves.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

// Empty for a card that the odds don't list.
UniqueId OddsCategoryOf(const GameEntity& card) {
    // The first five have to stay in the order of the tiers, which index them: tier 3 gives
    // categories[2], that is s3. A card of tier 0, or without an InfoModule, keeps the category
    // that its own id matched.
    const UniqueId categories[] = {ConstsFilter::s1,        ConstsFilter::s2,       ConstsFilter::s3,
                                   ConstsFilter::s4,        ConstsFilter::s5,       ConstsFilter::LuxuryTax,
                                   ConstsFilter::IncomeTax, ConstsFilter::TaxPayout};
    for (const UniqueId& category : categories) {
        if (!card.ContentId().Is(category)) continue;
        const auto* info = card.GetModule<InfoModule>();
        const int tier = info ? info->Tier() : 0;
        if (tier < 0 || tier > 5)
            throw ArgumentError(Format("Invalid card tier for card : {0}", card.ContentId()));
        return tier == 0 ? category : categories[tier - 1];
    }
    return {};
}

// Checks a record before its indices are used. For ten cards winOrder needs ten entries from 0 to
// 9; a fresh day has -1 and 0 as its last and next index, and a day with nothing left has 10 as
// the next.
bool IsConsistent(const StillyardDay& day) {
    const auto count = std::ssize(day.generatedCardIds);
    return std::ssize(day.winOrder) == count && day.lastClaimIndex >= -1 &&
           day.lastClaimIndex < day.nextClaimIndex && day.nextClaimIndex <= count &&
           std::ranges::all_of(day.winOrder, [&](int index) { return index >= 0 && index < count; });
}

}  // namespace

// Offsets change by quarters of an hour, so stepping by those also finds the beginning of a day whose midnight the clocks skip.
DateTime NextLocalMidnight(DateTime utc) {
    const TimeSpan step = TimeSpan::FromMinutes(15);
    const DateTime tomorrow = utc.ToLocal().Date().AddDays(1);
    // Starts two hours early so that a change of offset around midnight can't put the start past
    // the moment sought. At a steady two hours ahead of UTC, midnight is 22:00 UTC: the search
    // starts at 20:00 and stops after eight steps.
    DateTime moment = tomorrow.ToUtc() - TimeSpan::FromHours(2);
    while (moment <= utc || moment.ToLocal() < tomorrow) moment += step;
    return moment;
}

void StillyardCityServiceProvider::AddSetup(const GameEntityPtr& setup) {
    // Of setups with equal priority, the one added last wins.
    if (!slotSetup || setup->Require<StillyardSlotSetupModule>().Priority() >= SlotSetup().Priority())
        slotSetup = setup;
}

// Dereferences slotSetup, so a setup must have been added before.
const StillyardSlotSetupModule& StillyardCityServiceProvider::SlotSetup() const {
    return slotSetup->Require<StillyardSlotSetupModule>();
}

void StillyardCityServiceProvider::SetPool(std::vector<GameEntityPtr> cards) {
    pool = std::move(cards);
    hasPool = true;
    BuildGeneratedCardFromIds();
}

// The day's record is left alone, so the next SetPool can rebuild the same cards from their ids.
void StillyardCityServiceProvider::DropPool() {
    pool.clear();
    generatedCards.clear();
    hasPool = false;
}

// For a card that the tables lack today: another building of the set that can be won, or a tax. A new set would bring
// today's free turns again.
GameEntityPtr StillyardCityServiceProvider::FindStandIn() const {
    for (const GameEntityPtr& card : pool) {
        const UniqueId& id = card->ContentId();
        if (id.Is(ConstsFilter::Building) && std::ranges::count(day.generatedCardIds, id) &&
            CanCardBeSelected(*card))
            return card;
    }
    // The last resort is the income tax; without that either, the caller gets null.
    const auto tax = std::ranges::find(pool, ConstsFilter::IncomeTax, &GameEntity::ContentId);
    return tax == pool.end() ? nullptr : *tax;
}

// Called when the pool arrives and when the record does, and does nothing until IsReady holds, so
// the two may come in either order.
void StillyardCityServiceProvider::BuildGeneratedCardFromIds() {
    generatedCards.clear();
    if (!IsReady() || !day.HasSet()) return;
    for (const UniqueId& id : day.generatedCardIds) {
        const auto found = std::ranges::find(pool, id, &GameEntity::ContentId);
        const GameEntityPtr card = found == pool.end() ? FindStandIn() : *found;
        if (found == pool.end())
            DebugTools::LogError("Could not find cardId :{0} in entities (count = {1})", id, pool.size());
        if (card) generatedCards.push_back(card);
    }
    if (generatedCards.size() != day.generatedCardIds.size() || !IsConsistent(day)) ResetCardSet();
}

void StillyardCityServiceProvider::EnsureCardAreGenerated() {
    if (!IsReady() || day.HasSet()) return;
    StillyardCardSet set = GenerateCardSet(SlotSetup(), pool);
    generatedCards = std::move(set.cards);
    day = {
        .generatedSlotIds = std::move(set.slotIds), .winOrder = std::move(set.winOrder), .nextClaimIndex = 0};
    // The ids are stored in the order of the cards, since winOrder indexes both lists.
    for (const GameEntityPtr& card : generatedCards) day.generatedCardIds.push_back(card->ContentId());
    SetGenerationDate(TimeService::UtcNowTime());
    // Needs the new day and its cards in place, because it skips leading cards that can't be won.
    EnsureNextDrawIsValid();
    MarkAsNeedsSaving();
}

StillyardInfoOddsPopupData StillyardCityServiceProvider::CardOdds() const {
    StillyardInfoOddsPopupData odds;
    OrderedSet<UniqueId> counted;  // copies add to the weight, but count as one card
    // Begins at the next draw, so cards already drawn or passed over don't count towards the odds.
    for (int position = std::max(0, day.nextClaimIndex); position < std::ssize(generatedCards); ++position) {
        const GameEntity& card = CardAt(position);
        if (!CanCardBeSelected(card)) continue;
        const float weight = SlotSetup().GetWeightForEntityWinOrder(card);
        // Added before the category is looked up, so cards outside the listed categories still
        // take their share of the total.
        odds.totalCardsWeights += weight;
        const UniqueId category = OddsCategoryOf(card);
        if (category.IsEmpty()) continue;
        odds.cardWeights[category] += weight;
        // insert reports true only for a new id, which adds 1. Two copies of a card that weighs 2
        // add 4 to the weight and 1 to the count.
        odds.cardCounts[category] += counted.insert(card.ContentId()).second;
    }
    return odds;
}

// Takes a card's index, not its place in the draw. With a winOrder of 2, 0, 1 and a lastClaimIndex
// of 0, only card 2 is claimed.
bool StillyardCityServiceProvider::IsClaimed(int cardIndex) const {
    const auto found = std::ranges::find(day.winOrder, cardIndex);
    return found != day.winOrder.end() && found - day.winOrder.begin() <= day.lastClaimIndex;
}

int StillyardCityServiceProvider::TotalAvailableCardsCount() const {
    int winnable = 0;
    for (int card = 0; card < std::ssize(generatedCards); ++card)
        winnable += !IsClaimed(card) && CanCardBeSelected(*generatedCards[card]);
    // A card that waits for its claim is counted as gone.
    return std::min(winnable, static_cast<int>(generatedCards.size()) - day.claimCount);
}

// --- spins ---

void StillyardCityServiceProvider::AdvanceToAValidCard() {
    while (HasCardsToClaim() && !CanCardBeSelected(CardAt(day.nextClaimIndex))) ++day.nextClaimIndex;
}

// Leaves everything as it is while a reward waits, since moving lastClaimIndex up would mark that
// card as claimed.
void StillyardCityServiceProvider::EnsureNextDrawIsValid() {
    if (!IsReady() || !day.HasSet() || HasRewardToClaim()) return;
    AdvanceToAValidCard();
    day.lastClaimIndex = day.nextClaimIndex - 1;
}

// lastClaimIndex stays behind on purpose, which keeps the won card claimable. From a next index of
// 3 and a last of 2, the spin wins position 3 and next becomes 4, or 5 if the card at 4 can't be
// won.
void StillyardCityServiceProvider::ConsumePaidClaim() {
    ++day.claimCount;
    ++day.nextClaimIndex;
    AdvanceToAValidCard();
}

// Moves on as a paid spin does, but uses up the day's video instead of raising claimCount.
void StillyardCityServiceProvider::ConsumeAdClaim() {
    day.adClaimConsumed = true;
    ++day.nextClaimIndex;
    AdvanceToAValidCard();
}

GameEntityPtr StillyardCityServiceProvider::ConsumeRewardClaim() {
    const GameEntityPtr card = generatedCards.at(CurrentRewardIndex());
    // The index is read before lastClaimIndex moves, as the reward is no longer pending
    // afterwards.
    day.wonCards.push_back(CurrentRewardIndex());
    day.lastClaimIndex = day.nextClaimIndex - 1;  // with those that the spin passed over
    MarkAsNeedsSaving();
    return card;
}

// --- the end of the day ---

void StillyardCityServiceProvider::SetGenerationDate(DateTime utc) {
    day.generationDate = utc;
    expiry = NextLocalMidnight(utc);
}

// Only reports that the day is over; dropping the set is left to the caller, so a won card can
// still be claimed first.
bool StillyardCityServiceProvider::CheckExpiry() {
    if (!IsReady() || !day.HasSet()) return false;
    const DateTime now = TimeService::UtcNowTime();
    // A clock that ran ahead was put right: the set is today's.
    if (day.generationDate > now) SetGenerationDate(now);
    return now >= expiry;
}

TimeSpan StillyardCityServiceProvider::TimeLeftUntilReset() const {
    const DateTime now = TimeService::UtcNowTime();
    // Without a set the time runs to the coming midnight, and a set already past its expiry gives
    // zero rather than a negative span.
    return std::max(TimeSpan(), (day.HasSet() ? expiry : NextLocalMidnight(now)) - now);
}

void StillyardCityServiceProvider::ResetCardSet() {
    day = {};
    generatedCards.clear();
    ++setNumber;
    MarkAsNeedsSaving();
}

// --- the record ---

void StillyardCityServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Until the record has been loaded, the empty day in memory must not replace the one in the
    // save.
    if (!isLoaded) return;
    const auto save = NewSave<StillyardCityAppSave>(cityId);
    save->AddToSave(day);
    saves.push_back(save);
}

void StillyardCityServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<StillyardCityAppSave>(cityId));
}

// A set of an earlier day is loaded too: it may hold a card that the player has won.
bool StillyardCityServiceProvider::ReceiveLoadedData(AppSave& save) {
    const auto* record = dynamic_cast<StillyardCityAppSave*>(&save);
    // A record of another kind or another city is refused before anything here has changed.
    if (!record || record->Owner() != cityId) return false;
    day = record->Load();
    // The expiry isn't part of the day's record, so it is worked out again from the stored date.
    if (day.HasSet()) SetGenerationDate(day.generationDate);
    isLoaded = true;
    BuildGeneratedCardFromIds();
    return true;
}

}  // namespace Velmora
