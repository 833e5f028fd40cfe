#pragma once

#include <vector>

#include "schema/database/basic_infos.h"
#include "schema/database/need_data.h"
#include "schema/rows/levels.h"
#include "simulation/entities/module.h"

namespace Velmora {

class GameEntity;

enum class NeedUsage { None, Provide, Consume, Bonus };

// One need of a building card.
struct NeedDependency {
    TableRow<NeedData> data;
    TableRow<BasicInfos> info;  // of the need
    NeedUsage usage = NeedUsage::None;
};

inline int ValueForLevel(const NeedData& need, int level) {
    return LastSetAtLevel(need.valuePerLevel, level);
}
inline int GainForNextLevel(const NeedData& need, int level) {
    return ValueForLevel(need, level + 1) - ValueForLevel(need, level);
}

class INeedDependent {
public:
    virtual ~INeedDependent() = default;
    virtual const std::vector<NeedDependency>& GetNeedDependencies() const = 0;
};

// None if the card has nothing to do with that need.
const NeedDependency* FindNeed(const GameEntity& card, const UniqueId& need);

// A need without BasicInfos of its own is left out.
class NeedModule : public Module, public INeedDependent {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    const std::vector<NeedDependency>& GetNeedDependencies() const override { return dependencies; }
    virtual NeedUsage Usage() const = 0;

private:
    TableRows<NeedData> needs;
    TableRows<BasicInfos> needsInfo;
    std::vector<NeedDependency> dependencies;
};

class ProvideNeedModule final : public NeedModule {
public:
    NeedUsage Usage() const override { return NeedUsage::Provide; }
};

class ConsumeNeedModule final : public NeedModule {
public:
    NeedUsage Usage() const override { return NeedUsage::Consume; }
};

}  // namespace Velmora
