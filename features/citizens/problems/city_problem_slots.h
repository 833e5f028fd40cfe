#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/time/countdown_timer.h"
#include "data/database/composite_content.h"
#include "engine/base/ordered_map.h"
#include "schema/save/city_problems/city_problems_save.h"

namespace Velmora {

class CityProblemModule;
class CityProblemSlotModule;
class IInventory;
struct CityProblemSlotInfo;

using CityProblemPtr = std::shared_ptr<CityProblemModule>;  // keeps its entity alive

// Holds a problem, or counts down to the next one.
struct SlotData {
    TableRow<CityProblemSlotInfo> info;
    CityProblemPtr problem;
    CountdownTimer cooldownTimer;
    int gamesWon = 0;  // above 0 the problem is solved, and waits until the player has its reward

    bool IsDue() const { return !problem && cooldownTimer.TimeReached(); }
    void SetProblem(CityProblemPtr newProblem);
    void RestartCooldown();  // gives up its problem
};

// The problems that one city can have, and the slots for those that it has.
class CityProblemSlots {
public:
    explicit CityProblemSlots(const UniqueId& cityId) : uniqueId(cityId) {}

    void SetSlotData(const CityProblemSlotModule& module);  // each begins a full cooldown
    void AddProblem(const CityProblemPtr& problem);

    CityProblemPtr FindProblem(const UniqueId& problemOrPropertyId) const;
    std::vector<CityProblemPtr> ActiveProblems() const;
    bool IsActive(const CityProblemModule& problem) const;
    SlotData* FindSlot(const CityProblemModule& problem);  // null when none holds it
    const SlotData* SolvedSlot() const;                    // null when no reward waits
    bool IsPropertyPurchased(const CityProblemModule& problem) const;
    std::string GetPropertyLocId(const CityProblemModule& problem) const;

    // Any problem that could break out; without one the slot waits again.
    void AssignProblem(SlotData& slot);
    // Takes the free slot with the most time left, or else any. Returns the problem that had to go.
    CityProblemPtr ForceAssignProblem(const CityProblemPtr& problem);
    void ClearProblem(const CityProblemModule& problem);

    UniqueId uniqueId;
    std::shared_ptr<const IInventory> inventory;
    OrderedMap<UniqueId, CityProblemPtr> problemEntities;  // by their own ids
    std::vector<SlotData> slots;
    std::vector<SlotDataSave>
        absentWins;  // whose problem or slot the tables lack today: they wait in the save
};

}  // namespace Velmora
