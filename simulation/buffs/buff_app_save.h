/*
 * Declares the save record for buffs, whose type also decides its file name.
 */
#pragma once

#include "data/save/protocol_app_save.h"
#include "schema/save/buff/buff_save.h"
#include "simulation/buffs/buff_service_provider.h"

namespace Velmora {

std::string NameOf(BuffType::Enum type);

// The buffs of one type.
class BuffAppSave : public ProtocolAppSave<BuffSave> {
public:
    std::string Filename() const override;

    BuffType::Enum BuffHandled() const { return data.type; }
    // Filename is derived from this type, so set it before the file name is used.
    void SetBuffHandled(BuffType::Enum type) { data.type = type; }

    void AddToSave(const std::vector<BuffInstance>& buffs);
    std::vector<BuffInstance> Load() const;
};

}  // namespace Velmora
