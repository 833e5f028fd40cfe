#pragma once

#include "core/containers/static_list.h"
#include "messages/rewards.h"
#include "schema/database/events/bracket_association.h"
#include "schema/database/events/bracket_definition.h"
#include "schema/database/events/event_parameter.h"
#include "schema/database/events/reward_per_bracket_rank.h"
#include "simulation/entities/module.h"

namespace Velmora {

// The brackets of an event; there may be none.
class EventModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(bracketAssociations, IdentifierStatus::Optional);
    }

    const TableRows<BracketAssociation>& Associations() const { return bracketAssociations; }

private:
    TableRows<BracketAssociation> bracketAssociations;
};

// Only an event that is made on the device has a parameter.
class EventParameterModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(parameter, IdentifierStatus::Optional);
    }

    const EventParameter* Parameter() const { return parameter.get(); }

private:
    TableRow<EventParameter> parameter;
};

// The players of a range of city levels, and what they can win.
class BracketModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    const BracketDefinition& Definition() const { return *bracketDefinition; }
    StaticList10<Reward> GetReward(int playerPosition) const;

private:
    TableRow<BracketDefinition> bracketDefinition;
    TableRows<RewardPerBracketRank> rewardPerBracketRanks;
};

}  // namespace Velmora
