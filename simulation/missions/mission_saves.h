#pragma once

#include <optional>

#include "data/save/protocol_app_save.h"
#include "messages/missions.h"
#include "schema/save/missions/mission_save.h"

namespace Velmora {

namespace MissionStatusExtensions {

MissionSaveStatus::Enum ToSave(MissionStatus status);
std::optional<MissionStatus> FromSave(MissionSaveStatus::Enum saved);  // nothing for a damaged value

}  // namespace MissionStatusExtensions

// Between missions and the entries of a record. Entry is MissionSave or AchievementSave.
namespace MissionEntries {

// Unavailable missions aren't written, completed ones without their objectives.
template <class Entry>
void Add(AppSave& record, std::vector<Entry>& entries, MissionStatus status, const GameEntity& mission);

// Moves the missions that have an entry out of the list and into that of their status, with their progress.
// An entry that is of no use is logged and skipped. Returns those whose missions the content doesn't have today.
template <class Entry>
std::vector<Entry> Restore(const std::vector<Entry>& entries, MissionLists::List& unplaced,
                           MissionLists& missions);

}  // namespace MissionEntries

// A record that belongs to one group of missions.
template <class Record>
class GroupAppSave : public OwnedAppSave<Record> {
public:
    using OwnedAppSave<Record>::OwnedAppSave;

    std::string Filename() const override {
        return this->Owner().RawValue() + "_Mission_" + ProtocolAppSave<Record>::Filename();
    }
};

using MissionGroupAppSave = GroupAppSave<MissionGroupSave>;

}  // namespace Velmora
