/*
 * Adds to the fields an Upgrade that brings format 1 to 2.
 */
#pragma once

namespace Velmora {

struct MissionGroupSave : MissionGroupSaveFields {
    using MissionGroupSaveFields::MissionGroupSaveFields;

    void Upgrade(std::uint32_t from);
};

}  // namespace Velmora
