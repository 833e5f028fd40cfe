#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/city_problems/city_problems_save.h"

namespace Velmora {

class CityProblemServiceProvider;

// The slots of all cities: a problem each, or the end of a cooldown.
class CityProblemsAppSave : public ProtocolAppSave<CityProblemsSave> {
public:
    void AddToSave(const CityProblemServiceProvider& provider);
    void LoadTo(CityProblemServiceProvider& provider) const;
};

}  // namespace Velmora
