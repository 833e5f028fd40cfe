/*
 * Moves one city's slots between two states, holding a problem and counting down, and picks what
 * goes into them. SetProblem and RestartCooldown reset the rest of a slot along with its problem,
 * so no old win or timer is carried over. AssignProblem draws a problem for a slot at random,
 * ForceAssignProblem puts a given one in at once, and ClearProblem sends its slot back to waiting.
 * The slots and the problem entities must be filled in before any of these can find something.
 */
#include "features/citizens/problems/city_problem_slots.h"

#include <algorithm>

#include "core/util/random_choice.h"
#include "features/citizens/problems/city_problem_game_configuration.h"
#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {

// Cards are keyed by property id. Null without an inventory or a card, which the callers turn into
// "not purchased" or an empty name.
const GameEntity* PropertyCard(const IInventory* inventory, const CityProblemModule& problem) {
    if (!inventory) return nullptr;
    const auto card = inventory->AllCards().find(problem.PropertyId());
    return card == inventory->AllCards().end() ? nullptr : card->second.get();
}

// Compares content ids, not pointers, so another module object with the same id also counts.
bool Holds(const SlotData& slot, const CityProblemModule& problem) {
    return slot.problem && slot.problem->ContentId() == problem.ContentId();
}

}  // namespace

// Sets the wins back to zero, so whoever restores a solved problem must set gamesWon after this
// call.
void SlotData::SetProblem(CityProblemPtr newProblem) {
    problem = std::move(newProblem);
    gamesWon = 0;
    cooldownTimer.Clear();
}

// Reads the duration from the slot's info, which therefore has to be set first.
void SlotData::RestartCooldown() {
    problem = nullptr;
    gamesWon = 0;
    cooldownTimer.SetCountdownDuration(info->cooldownTimer);
}

void CityProblemSlots::SetSlotData(const CityProblemSlotModule& module) {
    // Drops held problems too, so saved slots have to be loaded after this.
    slots.clear();
    for (const auto& info : module.Infos()) slots.emplace_back(SlotData{.info = info}).RestartCooldown();
}

void CityProblemSlots::AddProblem(const CityProblemPtr& problem) {
    problemEntities[problem->ContentId()] = problem;
}

// Takes either id; the first match in map order wins.
CityProblemPtr CityProblemSlots::FindProblem(const UniqueId& problemOrPropertyId) const {
    for (const auto& [id, problem] : problemEntities) {
        if (id == problemOrPropertyId || problem->PropertyId() == problemOrPropertyId) return problem;
    }
    return nullptr;
}

// Includes solved problems whose reward still waits.
std::vector<CityProblemPtr> CityProblemSlots::ActiveProblems() const {
    std::vector<CityProblemPtr> active;
    for (const SlotData& slot : slots) {
        if (slot.problem) active.push_back(slot.problem);
    }
    return active;
}

bool CityProblemSlots::IsActive(const CityProblemModule& problem) const {
    return std::ranges::any_of(slots, [&](const SlotData& slot) { return Holds(slot, problem); });
}

// Points into the vector, so it holds until slots are added or replaced.
SlotData* CityProblemSlots::FindSlot(const CityProblemModule& problem) {
    const auto slot = std::ranges::find_if(slots, [&](const SlotData& each) { return Holds(each, problem); });
    return slot == slots.end() ? nullptr : &*slot;
}

const SlotData* CityProblemSlots::SolvedSlot() const {
    const auto slot = std::ranges::find_if(slots, [](const SlotData& each) { return each.gamesWon > 0; });
    return slot == slots.end() ? nullptr : &*slot;
}

bool CityProblemSlots::IsPropertyPurchased(const CityProblemModule& problem) const {
    const GameEntity* card = PropertyCard(inventory.get(), problem);
    return card && card->Require<CardModule>().Purchased();
}

std::string CityProblemSlots::GetPropertyLocId(const CityProblemModule& problem) const {
    const GameEntity* card = PropertyCard(inventory.get(), problem);
    return card ? card->Require<InfoModule>().Name() : std::string();
}

void CityProblemSlots::AssignProblem(SlotData& slot) {
    std::vector<CityProblemPtr> candidates;
    for (const auto& [id, problem] : problemEntities) {
        // Skipping active problems keeps one problem from filling two slots.
        if (!IsActive(*problem) && IsPropertyPurchased(*problem) &&
            CityProblemGameConfiguration::IsCityProblemEnabled(problem->MinigameId()))
            candidates.push_back(problem);
    }
    if (candidates.empty())
        slot.RestartCooldown();
    else
        slot.SetProblem(RandomSelect(candidates));
}

CityProblemPtr CityProblemSlots::ForceAssignProblem(const CityProblemPtr& problem) {
    std::vector<SlotData*> occupied;
    SlotData* chosen = nullptr;
    for (SlotData& slot : slots) {
        // With 30 and 90 minutes left, the 90 is taken, so the other slot still falls due after
        // 30.
        if (slot.problem)
            occupied.push_back(&slot);
        else if (!chosen || slot.cooldownTimer.TimeRemaining() > chosen->cooldownTimer.TimeRemaining())
            chosen = &slot;
    }
    if (!chosen) chosen = RandomSelect(occupied);
    // Kept before SetProblem overwrites it; null if the slot was free.
    const CityProblemPtr evicted = chosen->problem;
    chosen->SetProblem(problem);
    return evicted;
}

void CityProblemSlots::ClearProblem(const CityProblemModule& problem) {
    if (SlotData* slot = FindSlot(problem)) slot->RestartCooldown();
}

}  // namespace Velmora
