#pragma once

#include "schema/database/basic_infos.h"
#include "simulation/entities/module.h"

namespace Velmora {

// What nearly every entity has: a name, a description and a tier.
class InfoModule final : public Module {
public:
    ModuleInitResult Initialize(const CompositeContent& content) override;

    UniqueId Id() const { return info->UniqueIdT(); }
    const std::string& Name() const { return info->name; }                // key of a text
    const std::string& Description() const { return info->description; }  // key of a text
    int Tier() const { return info->tier; }                               // the stars of a card
    bool MatchRarity(const UniqueId& expected) const { return expected == rarityId; }

private:
    TableRow<BasicInfos> info;
    UniqueId rarityId;
};

}  // namespace Velmora
