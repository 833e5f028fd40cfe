/*
 * Gives each type of save record its current format number at compile time, which is 1 unless a
 * specialization below names another.
 */
#pragma once

#include <cstdint>

namespace Velmora {

// Declarations are enough, since the records serve only as template arguments.
struct CityProblemsSave;
struct ContentAccessGroupSave;
struct Global_AchievementGroupSave;
struct AC_AchievementGroupSave;
struct Paris_AchievementGroupSave;
struct London_AchievementGroupSave;
struct MissionGroupSave;
struct OrvaneSave;
struct PlayerSave;
struct StillyardCitySave;
struct TutorialSave;

// The format in which the game writes a save record. Whoever raises one adds a step to the record's Upgrade.
template <class Record>
inline constexpr std::uint32_t FormatVersionOf = 1;

// The number has to match the record's Upgrade, which here takes versions 1 to 3 and raises them
// by one per call. A specialization must also be visible before its first use.
template <>
inline constexpr std::uint32_t FormatVersionOf<CityProblemsSave> = 4;
template <>
inline constexpr std::uint32_t FormatVersionOf<ContentAccessGroupSave> = 2;
template <>
inline constexpr std::uint32_t FormatVersionOf<Global_AchievementGroupSave> = 2;
template <>
inline constexpr std::uint32_t FormatVersionOf<AC_AchievementGroupSave> = 2;
template <>
inline constexpr std::uint32_t FormatVersionOf<Paris_AchievementGroupSave> = 2;
template <>
inline constexpr std::uint32_t FormatVersionOf<London_AchievementGroupSave> = 2;
template <>
inline constexpr std::uint32_t FormatVersionOf<MissionGroupSave> = 2;
// Reached by two steps, from 1 to 2 and from 2 to 3.
template <>
inline constexpr std::uint32_t FormatVersionOf<OrvaneSave> = 3;
template <>
inline constexpr std::uint32_t FormatVersionOf<PlayerSave> = 3;
// Upgrade accepts 1 to 4 here.
template <>
inline constexpr std::uint32_t FormatVersionOf<StillyardCitySave> = 5;
template <>
inline constexpr std::uint32_t FormatVersionOf<TutorialSave> = 4;

}  // namespace Velmora
