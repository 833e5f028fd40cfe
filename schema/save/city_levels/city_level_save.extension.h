/*
 * Adds a default to the fields: a city starts at level 1.
 */
#pragma once

namespace Velmora {

struct CityLevelSave : CityLevelSaveFields {
    using CityLevelSaveFields::CityLevelSaveFields;

    void SetDefaults() { level = 1; }
};

}  // namespace Velmora
