/*
 * Keeps the buffs of one type in a list and works out their joint effect on an amount. AddBuff
 * stamps each buff with fixed UTC times, UpdateBuffActive drops those that have ended in the
 * current city, and Apply adds up the rest. The sums don't look at the time, so a buff counts for
 * as long as it is in the list.
 */
#include "simulation/buffs/buff_service_provider.h"

#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "engine/maths/rounding.h"
#include "simulation/buffs/buff_app_save.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

// Adds a new entry each time and never prolongs an old one, so equal cards stack: two of 0.5 sum
// to 1.
void BuffServiceProvider::AddBuff(float value, const UniqueId& filter, const UniqueId& city,
                                  TimeSpan duration) {
    const DateTime now = TimeService::UtcNowTime();
    buffInstances.push_back({BuffHandled(), value, filter, city, now, now + duration});
}

void BuffServiceProvider::UpdateBuffActive() {
    const DateTime now = TimeService::UtcNowTime();
    for (BuffInstance& buff : buffInstances) {
        // A clock that ran ahead was put right: the buff lasts for its time from now on, not until that day.
        const TimeSpan ahead = buff.startTime - now;
        if (ahead <= TimeSpan()) continue;
        // Both times move by the same span, which keeps the length: at 10:00, a buff from 15:00 to
        // 16:00 becomes one from 10:00 to 11:00.
        buff.startTime -= ahead;
        buff.endTime -= ahead;
    }
    std::erase_if(buffInstances, [this](const BuffInstance& buff) {
        // The hook is asked only about buffs that have ended here. When it returns false the buff
        // stays, still counts, and is asked about again at the next update.
        return HasEndedHere(buff) && OnBuffEndedTimeReached(buff);
    });
}

void BuffServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<BuffAppSave>();
    save->SetBuffHandled(BuffHandled());
    save->AddToSave(buffInstances);
    saves.push_back(save);
}

void BuffServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    const auto save = std::make_shared<BuffAppSave>();
    save->SetBuffHandled(BuffHandled());
    saves.push_back(save);
}

bool BuffServiceProvider::IsHere(const BuffInstance& buff) const {
    return buff.city.Is(Tags::Global) || buff.city.Is(currentCity);
}

bool BuffServiceProvider::HasEndedHere(const BuffInstance& buff) const {
    return buff.endTime < TimeService::UtcNowTime() && IsHere(buff);
}

bool BuffServiceProvider::FilterValidation(const GameEntity& entity, const BuffInstance& buff) const {
    const CardModule* card = entity.GetModule<CardModule>();
    if (!card) {
        DebugTools::LogError("Cannot apply the buff of type {0} to an entity without CardModule",
                             NameOf(buff.type));
        return false;
    }
    if (!IsHere(buff)) return false;
    if (buff.filter.Type() == UniqueIdType::None) {
        DebugTools::LogError("Cannot apply the buff of type {0} with a Unique Id {1} of Type None",
                             NameOf(buff.type), buff.filter);
        return false;
    }
    // A filter that names a card is held to a different limit than one made of tags alone; results
    // up to and including the limit count as a match.
    const bool hasName = buff.filter.Type() == UniqueIdType::Name;
    return buff.filter.Match(card->GetExtendedId()) <=
           (hasName ? TagMatchResultType::MatchFullWithName : TagMatchResultType::MatchFull);
}

bool BuffServiceProvider::SumOfValues(const GameEntity& entity, float& sum) const {
    sum = 0;
    bool anyApplies = false;
    for (const BuffInstance& buff : buffInstances) {
        if (!FilterValidation(entity, buff)) continue;
        sum += buff.value;
        anyApplies = true;
    }
    return anyApplies;
}

// The shares are summed first and then applied once, not one after the other: 200 with 0.5 and
// -0.25 gives 200 * 0.25 + 200 = 250. With no matching buff the sum is 0.
std::uint64_t BuffServiceProvider::Apply(const GameEntity& entity, std::uint64_t amount) const {
    float sum = 0;
    SumOfValues(entity, sum);
    const auto initial = static_cast<float>(amount);
    return Truncate<std::uint64_t>(initial * sum + initial);
}

}  // namespace Velmora
