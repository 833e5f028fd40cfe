/*
 * Runs one game with an extended blacklist and a local bad-word filter, and asks it about names
 * and playing pieces.
 */
#include <gtest/gtest.h>

#include "engine/device/outside_services.h"
#include "simulation/player/testing/economy_game.h"
#include "simulation/profile/leet_translator.h"
#include "simulation/profile/player_token_service.h"

namespace Velmora {
namespace {

TEST(Profile, NamesAreCheckedAndTokensCollected) {
    EconomyGame game({.tableEdits = {{"idiot, stupid]", "idiot, stupid, Ärger, lllllllllllllq]"}}});
    // Fixes the filter to one word, so that the outcome doesn't hang on the device's own list.
    ProfanityFilter::Use<LocalProfanityFilter>().badWords = {"bad"};
    // Blacklisted words must match as a whole, so "admiral" and "admins" pass, while the filter
    // finds "bad" inside "xxb4dxx". Fourteen twos have 3^14, or 4,782,969, readings, far past the
    // 256 variants; two hundred must still get an answer.
    const std::pair<std::string, bool> names[] = {
        {"Ada", true},
        {"", false},
        {"ADMIN", false},
        {"4dm1n", false},
        {"a_d_m_i_n", false},
        {"admiral", true},
        {"admins", true},
        {"äRGER", false},
        {"xxb4dxx", false},
        {"22222222222222", false},  // its last reading is one of millions
        {std::string(200, '2'), true},
    };
    PurifiedTranslationsRequest all;
    std::vector<std::string> shown;
    for (const auto& [name, isClean] : names) {
        EXPECT_EQ(game.Ask(PurityTestRequest{.textToTest = name}).isProfanityFree, isClean) << name;
        // The same names go out again as one batch, which must keep their order.
        all.textsToPurify.push_back(name);
        shown.push_back(isClean ? name : "Unknown");
    }
    EXPECT_EQ(game.Ask(all).purifiedTexts, shown);
    EXPECT_EQ(LeetTranslator::GetTranslationVariants("1_2"),
              (std::vector<std::string>{"IL", "IZ", "IQ", "LL", "LZ", "LQ"}));

    const auto table = game.Ask(PlayerTokenDataRequest{}).playerTokenData;
    ASSERT_EQ(table->size(), 2);
    for (const auto& [category, pieces] : *table)
        EXPECT_EQ(pieces.at(UniqueId("PlayerToken_Kettle")).size(), 1) << "silver or golden";
    EXPECT_EQ(PlayerTokenService::Instance()->GetFirstValidProvider()->UnlockedTokensCount(), 4)
        << "the silver ones";
}

}  // namespace
}  // namespace Velmora
