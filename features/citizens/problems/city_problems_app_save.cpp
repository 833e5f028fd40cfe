/*
 * Turns the slots of all cities into save data and back. A held problem is stored by id with its
 * wins, a cooldown as the moment it ends, so time away from the game counts. Loading needs the
 * cities' slots and problems in place, since it looks up the saved ids there. Wins that find no
 * place go to absentWins, which the next save writes behind the slots.
 */
#include "features/citizens/problems/city_problems_app_save.h"

#include <algorithm>

#include "data/save/utc_time.h"
#include "engine/base/log.h"
#include "engine/maths/rounding.h"
#include "features/citizens/problems/city_problem_service_provider.h"
#include "simulation/modules/citizens/city_problem_modules.h"

namespace Velmora {

namespace {

void LoadSlot(const SlotDataSave& saved, const CityProblemSlots& city, SlotData& slot) {
    // Zero marks a slot without a problem. A 30 minute cooldown loaded 10 minutes later has 20
    // left; one whose end has passed gives a negative rest.
    if (saved.activeProblem == 0) {
        const DateTime now = TimeService::UtcNowTime();
        const TimeSpan left = ReadUtc(saved.cooldownTimer, saved.utcOffset, now) - now;
        slot.problem = nullptr;
        slot.cooldownTimer.SetCountdownDuration(Truncate<int>(left.TotalSeconds()));
        // The table may have a shorter cooldown by now, or the clock may have been set back;
        // neither may stretch the wait beyond a full cooldown.
        slot.cooldownTimer.LimitTo(slot.info->cooldownTimer);
        return;
    }
    const UniqueId id = AppSave::RetrieveUniqueId(saved.activeProblem);
    if (const CityProblemPtr problem = city.FindProblem(id)) {
        slot.SetProblem(problem);
        // After SetProblem, which sets the wins to zero.
        slot.gamesWon = saved.gamesWon;
        return;
    }
    WriteLog(LogSeverity::Warning,
             Format("The saved city problem '{0}' no longer exists in {1}", id, city.uniqueId));
    slot.RestartCooldown();
}

}  // namespace

void CityProblemsAppSave::AddToSave(const CityProblemServiceProvider& provider) {
    // Rebuilt from nothing, or a second save would add the cities again.
    data.cityDatas.clear();
    for (const auto& [cityId, city] : provider.CityDatas()) {
        CityDataSave& savedCity = data.cityDatas.emplace_back();
        savedCity.citydId = SaveUniqueId(cityId);
        for (const SlotData& slot : city.slots) {
            SlotDataSave& saved = savedCity.slotDatas.emplace_back();
            if (slot.problem) {
                saved.activeProblem = SaveUniqueId(slot.problem->ContentId());
                saved.gamesWon = slot.gamesWon;
            } else {
                saved.cooldownTimer =
                    StoreUtc(TimeService::UtcNowTime() + slot.cooldownTimer.TimeRemaining());
                saved.utcOffset = CurrentUtcOffset();
            }
        }
        savedCity.slotDatas.insert(savedCity.slotDatas.end(), city.absentWins.begin(), city.absentWins.end());
    }
    data.hasPlayedMinigame = provider.HasPlayedMinigame();
}

void CityProblemsAppSave::LoadTo(CityProblemServiceProvider& provider) const {
    for (const CityDataSave& savedCity : data.cityDatas) {
        CityProblemSlots& city = provider.GetCityData(RetrieveUniqueId(savedCity.citydId));
        // A copy, as the order may change below and the save is const.
        std::vector<SlotDataSave> slots = savedCity.slotDatas;
        // Otherwise loading twice would double the wins that wait.
        city.absentWins.clear();
        const auto isKnown = [&](const SlotDataSave& slot) {
            return slot.activeProblem != 0 && city.FindProblem(RetrieveUniqueId(slot.activeProblem));
        };
        // Where the city has fewer slots by now, a win that waits for its reward stays, and then a problem.
        if (slots.size() > city.slots.size())
            std::ranges::stable_sort(slots, std::greater(), [&](const SlotDataSave& slot) {
                // Descending, with ties left in saved order. For two slots, School with 0 wins,
                // WaterWorks with 0 and Electricity with 1 become Electricity, School, WaterWorks,
                // and the last finds no slot. Cooldowns and unknown problems sort behind known
                // ones.
                return isKnown(slot) ? std::pair(slot.gamesWon, true) : std::pair(0, false);
            });
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const bool hasSlot = i < city.slots.size();
            // A win for an unknown problem is kept here even if it has a slot, because LoadSlot
            // then restarts that slot's cooldown.
            if (slots[i].gamesWon > 0 && !(hasSlot && isKnown(slots[i]))) city.absentWins.push_back(slots[i]);
            if (hasSlot) LoadSlot(slots[i], city, city.slots[i]);
        }
    }
    provider.SetHasPlayedMinigame(data.hasPlayedMinigame);
}

}  // namespace Velmora
