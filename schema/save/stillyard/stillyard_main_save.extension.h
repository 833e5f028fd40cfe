/*
 * Starts a new record with an empty wallet already in place.
 */
#pragma once

namespace Velmora {

struct StillyardMainSave : StillyardMainSaveFields {
    using StillyardMainSaveFields::StillyardMainSaveFields;

    void SetDefaults() { walletSave.emplace(); }
};

}  // namespace Velmora
