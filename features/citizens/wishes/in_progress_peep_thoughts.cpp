/*
 * Measures how far a citizen's wish has come and finds, counts or removes wishes in the list.
 * CurrentAmount gives one number for each kind of wish, and IsMet compares it with the amount
 * noted when the wish began. The list is searched from front to back.
 */
#include "features/citizens/wishes/in_progress_peep_thoughts.h"

#include <algorithm>

#include "simulation/city/simulation_property.h"

namespace Velmora {

namespace {

const SimulationNeed* FindNeed(const SimulationBuilding& building, const UniqueId& needId) {
    const auto need = std::ranges::find(building.Needs(), needId, &SimulationNeed::GetUniqueId);
    return need == building.Needs().end() ? nullptr : &*need;
}

std::uint32_t Consumed(const SimulationBuilding& building, const UniqueId& needId) {
    const SimulationNeed* need = FindNeed(building, needId);
    return need && building.BuildingNeedUsage() == NeedUsage::Consume ? need->NeedCurrentValue() : 0;
}

}  // namespace

const SimulationNeed* PeepThought::Need() const {
    return building ? FindNeed(*building, needId) : nullptr;
}

// A home's wish dereferences building and the other kinds dereference property without a check, so
// these must be set before the call.
std::uint32_t PeepThought::CurrentAmount() const {
    if (key.kind == PeepThoughtKind::ResidentialNeeds) return Consumed(*building, needId);
    if (key.kind == PeepThoughtKind::PropertyUpgrade) return property->Level();
    std::uint32_t total = 0;
    for (const auto& neighbour : property->Buildings()) total += Consumed(*neighbour, needId);
    return total;
}

bool PeepThought::IsMet() const {
    if (wasMet) return true;
    if (!property) return false;
    // The unsigned difference is read as signed, so a fall counts as negative: from 5 down to 3
    // gives -2, not some four billion.
    return static_cast<float>(static_cast<std::int32_t>(CurrentAmount() - startingAmount)) >=
           minIncreaseCount;
}

// The pointer leads into the vector, so adding or removing a wish may leave it dangling.
const PeepThought* InProgressPeepThoughts::Find(const PeepThoughtKey& key) const {
    const auto found = std::ranges::find(thoughts, key, &PeepThought::key);
    return found == thoughts.end() ? nullptr : &*found;
}

std::uint32_t InProgressPeepThoughts::TotalPerProperty(const UniqueId& propertyId) const {
    return static_cast<std::uint32_t>(std::ranges::count(
        thoughts, propertyId, [](const PeepThought& thought) { return thought.key.property; }));
}

bool InProgressPeepThoughts::Remove(const PeepThoughtKey& key) {
    // The key is captured by value, since the argument may refer to the key of a wish in this very
    // list, which erasing overwrites.
    return std::erase_if(thoughts, [key](const PeepThought& thought) { return thought.key == key; }) > 0;
}

}  // namespace Velmora
