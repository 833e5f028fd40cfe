/*
 * Gives typed access to the database rows behind citizens' requests and behind the citizens
 * themselves. Join hands the row members to the identifier, and the accessors then read straight
 * through them, so they need rows that are already filled. The rule classes build on one another:
 * a base template supplies city and weight, a second template adds the limits for needs, and the
 * final classes fix the row type. The character has a further step, Initialize, which checks its
 * row and fills the set of needs from it.
 */
#pragma once

#include <cstdint>

#include "core/util/random_choice.h"
#include "engine/base/ordered_set.h"
#include "schema/database/packed_content.h"
#include "schema/database/peep_thoughts_business_needs.h"
#include "schema/database/peep_thoughts_character.h"
#include "schema/database/peep_thoughts_property_upgrade.h"
#include "schema/database/peep_thoughts_residential_needs.h"
#include "schema/database/peep_thoughts_settings.h"
#include "simulation/entities/game_settings_module.h"

namespace Velmora {

// A rule that says when citizens may make a request of one kind, and how likely they are to.
template <class Row>
class PeepThoughtsRuleModule : public Module, public IWeightedElement {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(rule); }

    UniqueId CityId() const { return UniqueId(rule->cityId); }
    // Converted because IWeightedElement deals in float, whatever numeric type the row's column
    // has.
    float Weight() const override { return static_cast<float>(rule->weight); }

protected:
    // Protected, so that derived rules can read the columns that their own row type adds.
    TableRow<Row> rule;
};

// The percentages are shares of 1.
template <class Row>
class PeepThoughtsNeedsModule : public PeepThoughtsRuleModule<Row> {
public:
    // The base class depends on Row, so the compiler looks for rule in it only when the name is
    // written with this->.
    float MinIncreaseCount() const { return this->rule->minIncreaseCount; }
    float MinPercentage() const { return this->rule->minPercentage; }
    float MaxPercentage() const { return this->rule->maxPercentage; }
};

class PeepThoughtsResidentialNeedsModule final
    : public PeepThoughtsNeedsModule<PeepThoughtsResidentialNeeds> {};
class PeepThoughtsBusinessNeedsModule final : public PeepThoughtsNeedsModule<PeepThoughtsBusinessNeeds> {};

// Its base has a fixed row type, so rule can be named here without this->.
class PeepThoughtsPropertyUpgradeModule final : public PeepThoughtsRuleModule<PeepThoughtsPropertyUpgrade> {
public:
    std::uint32_t MinUpgradeCount() const { return rule->minUpgradeCount; }
    float MinRentFillInSeconds() const { return rule->minFillSeconds; }
    float MaxRentFillInSeconds() const { return rule->maxFillSeconds; }
};

// No template has this rule yet, and it is never chosen.
class PeepThoughtsTravelModule final : public Module, public IWeightedElement {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(packedContent); }
    // The zero weight gives this rule no share in a weighted draw.
    float Weight() const override { return 0; }

private:
    TableRows<PackedContent> packedContent;
};

// A citizen, and the needs that they talk about.
class PeepThoughtsCharacterModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(character); }
    ModuleInitResult Initialize(const CompositeContent& content) override;

    PeepThoughtsGenderType::Enum Gender() const { return character->gender; }
    // Empty until Initialize has run. The reference is to the module's own set, so it must not
    // outlive the module.
    const OrderedSet<UniqueId>& NeedIds() const { return needIds; }

private:
    TableRow<PeepThoughtsCharacter> character;
    // Derived from the character row by Initialize and not joined itself.
    OrderedSet<UniqueId> needIds;
};

class PeepThoughtsSettingsModule final : public GameSettingsModule<PeepThoughtsSettingsModule> {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(settings); }

    std::uint32_t MaxPerCity() const { return settings->maxPerCity; }
    std::uint32_t MaxPerProperty() const { return settings->maxPerProperty; }
    float GenerationPeriod() const { return settings->generationPeriod; }  // seconds

private:
    TableRow<PeepThoughtsSettings> settings;
};

}  // namespace Velmora
