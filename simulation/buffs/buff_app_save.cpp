/*
 * Turns buffs into a save record and back. AddToSave writes ids and times in the record's own
 * form, together with the current UTC offset, and Load reads them back with the offset that was
 * stored.
 */
#include "simulation/buffs/buff_app_save.h"

#include "data/save/utc_time.h"
#include "engine/base/enum.h"

namespace Velmora {

namespace {

DateTime ReadTime(const BuffData& saved, const std::optional<Timestamp>& time) {
    // The start of 1970 is passed as the value for a time that the record lacks.
    return ReadUtc(time, saved.utcOffset, DateTime::FromUnixSeconds(0));
}

}  // namespace

std::string NameOf(BuffType::Enum type) {
    return EnumName(type);
}

// Upgrade costs were the first buffs, and their record has kept the plain name.
std::string BuffAppSave::Filename() const {
    return data.type == BuffType::UpgradeCost ? "BuffSave" : NameOf(data.type) + "_BuffSave";
}

// Appends to what the record already holds, so a second call with the same buffs would store them
// twice.
void BuffAppSave::AddToSave(const std::vector<BuffInstance>& buffs) {
    for (const BuffInstance& buff : buffs) {
        BuffData& saved = data.buffs.emplace_back();
        saved.type = buff.type;
        saved.value = buff.value;
        saved.filterUniqueId = SaveUniqueId(buff.filter);
        saved.cityUniqueId = SaveUniqueId(buff.city);
        saved.startTimeTimestamp = StoreUtc(buff.startTime);
        saved.endTimeTimestamp = StoreUtc(buff.endTime);
        saved.utcOffset = CurrentUtcOffset();
    }
}

std::vector<BuffInstance> BuffAppSave::Load() const {
    std::vector<BuffInstance> buffs;
    for (const BuffData& saved : data.buffs) {
        // The values are matched by position, so their order must follow that of BuffInstance.
        buffs.push_back({saved.type, saved.value, RetrieveUniqueId(saved.filterUniqueId),
                         RetrieveUniqueId(saved.cityUniqueId), ReadTime(saved, saved.startTimeTimestamp),
                         ReadTime(saved, saved.endTimeTimestamp)});
    }
    return buffs;
}

}  // namespace Velmora
