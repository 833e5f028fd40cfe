#pragma once

#include "core/ids/unique_id.h"
#include "simulation/entities/module.h"

namespace Velmora {

class ConditionSet;
struct ConditionInfo;
struct ConditionSatisfactionTypeInfo;

// Registers the conditions of its entity with the ContentAvailabilityService and reads them back from there,
// so that all entities of one content give the same answers.
class ContentAccessModule : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    bool Satisfied() const;
    // nullptr, and an error in the log, when the service doesn't have it.
    ConditionSet* GetConditionSet() const;

protected:
    explicit ContentAccessModule(Tag accessType) : accessType(accessType) {}

private:
    const Tag accessType;
    TableRows<ConditionInfo> conditionInfos;
    TableRow<ConditionSatisfactionTypeInfo> conditionSatisfactionTypeInfo;
};

}  // namespace Velmora
