#include "simulation/buffs/buff_app_save.h"

#include "engine/base/enum.h"

namespace Velmora {

namespace {

// Times of the game's clock are stored as they read, without a change of zone.
Timestamp ToTimestamp(DateTime time) {
    return Timestamp::FromDateTime(time.WithKind(DateTimeKind::Utc));
}

DateTime ToTime(const std::optional<Timestamp>& timestamp) {
    return ToDateTime(timestamp, DateTime::FromUnixSeconds(0));
}

}  // namespace

std::string NameOf(BuffType::Enum type) {
    return EnumName(type);
}

// Upgrade costs were the first buffs, and their record has kept the plain name.
std::string BuffAppSave::Filename() const {
    return data.type == BuffType::UpgradeCost ? "BuffSave" : NameOf(data.type) + "_BuffSave";
}

void BuffAppSave::CreateCleanData() {
    const BuffType::Enum type = data.type;
    ProtocolAppSave::CreateCleanData();
    data.type = type;
}

void BuffAppSave::AddToSave(const std::vector<BuffInstance>& buffs) {
    for (const BuffInstance& buff : buffs) {
        BuffData& saved = data.buffs.emplace_back();
        saved.type = buff.type;
        saved.value = buff.value;
        saved.filterUniqueId = SaveUniqueId(buff.filter);
        saved.cityUniqueId = SaveUniqueId(buff.city);
        saved.startTimeTimestamp = ToTimestamp(buff.startTime);
        saved.endTimeTimestamp = ToTimestamp(buff.endTime);
    }
}

std::vector<BuffInstance> BuffAppSave::Load() const {
    std::vector<BuffInstance> buffs;
    for (const BuffData& saved : data.buffs) {
        buffs.push_back({saved.type, saved.value, RetrieveUniqueId(saved.filterUniqueId),
                         RetrieveUniqueId(saved.cityUniqueId), ToTime(saved.startTimeTimestamp),
                         ToTime(saved.endTimeTimestamp)});
    }
    return buffs;
}

}  // namespace Velmora
