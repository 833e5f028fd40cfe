#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/city_levels/city_level_save.h"

namespace Velmora {

// The level of one city. Its wealth isn't saved: it follows from what stands there.
class CityLevelAppSave : public ProtocolAppSave<CityLevelSave> {
public:
    explicit CityLevelAppSave(const UniqueId& cityId) : cityId(cityId) {
        data.uniqueId = SaveUniqueId(cityId);
        CreateEmpty();
    }

    const UniqueId& CityId() const { return cityId; }
    std::string Filename() const override { return FilenameFor(cityId); }

private:
    const UniqueId cityId;
};

}  // namespace Velmora
