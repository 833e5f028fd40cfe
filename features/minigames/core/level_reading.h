#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/field_kinds.h"
#include "features/minigames/core/minigame_interfaces.h"

namespace Velmora {

// A level is a described record. Its text may come from the backend, so Problem() has to name everything that
// the game couldn't play safely: cells outside the board, wrong lengths, unknown kinds, absurd counts. It returns
// an empty text for a sound level.
//
// A level may also have LevelId(), for analytics, and a static ListName when its list isn't "AllLevels".
template <class T>
concept ILevelData = requires(const T& level, Description& description) {
    T::Describe(description);
    { level.Difficulty() } -> std::same_as<Difficulties>;
    { level.Problem() } -> std::same_as<std::string>;
};

template <class TLevel>
struct LevelDataCollection {
    std::vector<TLevel> allLevels;
    std::vector<std::string> problems;  // one for each level that was left out, or for a text that is broken
};

// What the host tells every game.
struct MinigameConfig {
    std::string uniqueId;
    int extraTimeCost = 0;
    int extraTimeAmount = 0;  // seconds
    int pointsPerAction = 0;

    static void Describe(Description& config);
};

// A cell as level texts write it: {"x": 2, "y": 0}.
struct LevelPoint {
    int x = 0, y = 0;

    bool operator==(const LevelPoint&) const = default;
    static void Describe(Description& point);
};

// For Problem(): "timer is 0, not 1 to 3600", or nothing when the value lies within, both ends included.
std::string OutOfRange(std::string_view name, double value, double least, double most);
inline constexpr int LongestLevelSeconds = 3600;

namespace Detail {
// Calls `read` for each item of the list, and returns what it returned or threw, if anything.
std::vector<std::string> ReadEachLevel(std::string_view json, std::string_view listName,
                                       const std::function<std::string(const TextNode&)>& read);
}  // namespace Detail

template <ILevelData TLevel>
constexpr std::string_view LevelListName() {
    if constexpr (requires { TLevel::ListName; }) return TLevel::ListName;
    return "AllLevels";
}

// Neither throws nor logs.
template <ILevelData TLevel>
LevelDataCollection<TLevel> ReadLevels(std::string_view json) {
    LevelDataCollection<TLevel> levels;
    levels.problems = Detail::ReadEachLevel(json, LevelListName<TLevel>(), [&](const TextNode& text) {
        TLevel level{};
        FieldContext context{.isJson = true};
        FieldKind<TLevel>::Read(level, text, context);
        std::string problem = OutOfRange("difficulty", static_cast<int>(level.Difficulty()), 0, 2);
        if (problem.empty()) problem = level.Problem();
        if (problem.empty()) levels.allLevels.push_back(std::move(level));
        return problem;
    });
    return levels;
}

}  // namespace Velmora
