/*
 * Gives read access to the tables of city problems: each concrete module joins its rows in Join
 * and hands them out by reference. ICityProblem adds the city for modules whose content id names
 * one; rewards and settings do without it. Getters that return a single row dereference it
 * unchecked, so Join must have run before.
 */
#pragma once

#include "core/ids/consts_filter.h"
#include "schema/database/city_problems/city_problem_rewards.h"
#include "schema/database/city_problems/city_problem_settings.h"
#include "schema/database/city_problems/city_problem_slot_info.h"
#include "schema/database/city_problems/city_problems_info.h"
#include "simulation/entities/game_settings_module.h"

namespace Velmora {

// Problems and their slots belong to the city that their id names.
class ICityProblem : public Module {
public:
    const UniqueId& ContentId() const { return Owner().ContentId(); }
    // Filtered from the owner's id on each call, so it works without any joined row.
    UniqueId CityId() const { return ConstsFilter::City.Filter(ContentId()); }
};

class CityProblemModule final : public ICityProblem {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(info); }

    const CityProblemsInfo& Info() const { return *info; }
    // Both ids are built anew from the row on each call and returned by value.
    UniqueId MinigameId() const { return UniqueId(info->minigameId); }
    UniqueId PropertyId() const { return UniqueId(info->propertyId); }

private:
    TableRow<CityProblemsInfo> info;
};

class CityProblemRewardModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(rewards); }

    // The type needs its namespace, because the method of the same name hides it inside the class.
    const TableRows<Velmora::CityProblemRewards>& CityProblemRewards() const { return rewards; }

private:
    TableRows<Velmora::CityProblemRewards> rewards;
};

// One row for each problem that a city can have at a time.
class CityProblemSlotModule final : public ICityProblem {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(infos); }

    const TableRows<CityProblemSlotInfo>& Infos() const { return infos; }

private:
    TableRows<CityProblemSlotInfo> infos;
};

class CityProblemSettingsModule final : public GameSettingsModule<CityProblemSettingsModule> {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(settings); }

    const Velmora::CityProblemSettings& CityProblemSettings() const { return *settings; }

private:
    TableRow<Velmora::CityProblemSettings> settings;
};

}  // namespace Velmora
