#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "engine/maths/random.h"
#include "features/minigames/core/level_reading.h"

namespace Velmora {

std::string ShippedLevelText(const std::string& game);

// Calls `read` with damaged copies of a text: a few hundred, or for half a minute with VELMORA_LONG_TESTS.
void FuzzJson(const std::string& json, const std::function<void(const std::string& damaged)>& read);

// The shipped levels. Fails the test unless all are sound and each difficulty has five.
template <ILevelData TLevel>
std::vector<TLevel> ShippedLevels(const std::string& game) {
    const LevelDataCollection<TLevel> levels = ReadLevels<TLevel>(ShippedLevelText(game));
    EXPECT_EQ(levels.problems, std::vector<std::string>());
    for (const Difficulties difficulty : EnumValues<Difficulties>())
        EXPECT_GE(std::ranges::count(levels.allLevels, difficulty, &TLevel::Difficulty), 5)
            << EnumName(difficulty);
    return levels.allLevels;
}

// `play` gets each damaged level that the reader lets through. It builds the rules from it and makes some moves;
// the sanitizers do the rest.
template <ILevelData TLevel>
void FuzzLevels(const std::string& game, const std::function<void(const TLevel&)>& play) {
    const std::vector<TLevel> shipped = ShippedLevels<TLevel>(game);
    std::string list;
    for (const std::size_t i : {std::size_t{0}, shipped.size() / 2, shipped.size() - 1})
        list += (list.empty() ? "" : ",") + Detail::ToJson(shipped.at(i));
    int played = 0, refused = 0;
    FuzzJson("{" + QuoteJson(LevelListName<TLevel>()) + ":[" + list + "]}", [&](const std::string& damaged) {
        const LevelDataCollection<TLevel> levels = ReadLevels<TLevel>(damaged);
        for (const TLevel& level : levels.allLevels) play(level);
        played += static_cast<int>(levels.allLevels.size());
        refused += static_cast<int>(levels.problems.size());
    });
    EXPECT_GT(played, 0);
    EXPECT_GT(refused, 0);
}

}  // namespace Velmora
