/*
 * Adds to the fields an Upgrade for records of earlier formats.
 */
#pragma once

namespace Velmora {

struct CityProblemsSave : CityProblemsSaveFields {
    using CityProblemsSaveFields::CityProblemsSaveFields;

    void Upgrade(std::uint32_t from);
};

}  // namespace Velmora
