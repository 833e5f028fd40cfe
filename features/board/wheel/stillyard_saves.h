/*
 * Declares the two records that the wheel saves, one for the coffer that the cities share and one
 * for a city's day, with methods that copy to and from the live objects.
 */
#pragma once

#include "data/save/protocol_app_save.h"
#include "features/board/wheel/stillyard_city_service_provider.h"
#include "schema/save/stillyard/stillyard_city_save.h"
#include "schema/save/stillyard/stillyard_main_save.h"

namespace Velmora {

class Wallet;

// The coffer.
class StillyardMainAppSave : public ProtocolAppSave<StillyardMainSave> {
public:
    void AddToSave(const Wallet& coffer);
    void LoadTo(Wallet& coffer) const;
};

// The set of one city.
class StillyardCityAppSave : public OwnedAppSave<StillyardCitySave> {
public:
    using OwnedAppSave::OwnedAppSave;

    void AddToSave(const StillyardDay& day);
    // A record without a set gives a default day, for which HasSet is false.
    StillyardDay Load() const;

    void Upgrade(std::uint32_t previous, std::uint32_t next) override;
};

}  // namespace Velmora
