/*
 * Adds to the fields an Upgrade that brings format 1 to 2.
 */
#pragma once

namespace Velmora {

struct ContentAccessGroupSave : ContentAccessGroupSaveFields {
    using ContentAccessGroupSaveFields::ContentAccessGroupSaveFields;

    void Upgrade(std::uint32_t from);
};

}  // namespace Velmora
