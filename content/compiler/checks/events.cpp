/*
 * Checks that the brackets of an event cover the city levels without a gap and can be told apart,
 * and that leaderboards don't ask for more computer players than there are names. CheckEvents goes
 * through the book twice, as the number of names has to be known before a board is tested.
 */
#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "content/compiler/checks/checks.h"

namespace Velmora::Authoring {

static void CheckBrackets(const Book& book, const Thing& event, Problems& problems) {
    std::vector<const Thing*> brackets;
    for (const Row* row : event.Rows("BracketAssociation")) {
        const Thing* bracket = book.Find(row->Text("bracketUniqueId"));
        // Associations that lead to no bracket are dropped here, so the code below can count on a
        // BracketDefinition.
        if (bracket && bracket->First("BracketDefinition")) brackets.push_back(bracket);
    }
    const auto bound = [](const Thing* bracket, const char* field) {
        return bracket->First("BracketDefinition")->Number(field);
    };
    std::ranges::stable_sort(brackets, {},
                             [&](const Thing* bracket) { return bound(bracket, "cityLevelMin"); });

    std::set<double> numbers;  // by which the game finds a player's bracket again
    double next = 1;
    for (const Thing* bracket : brackets) {
        const auto problem = [&](const std::string& text) { problems.push_back({bracket->place, text}); };
        if (!numbers.insert(bracket->First("BasicInfos")->Number("tier")).second)
            problem(fmt::format("{} has the tier of another bracket of {}", bracket->id, event.id));
        if (bound(bracket, "cityLevelMin") > next)
            problem(fmt::format("{} has no bracket for level {}", event.id, next));
        // This is the lowest level not covered so far. After 1 to 5 it is 6; a bracket for 3 to 4
        // leaves it there, and one that starts at 7 is then reported for level 6.
        next = std::max(next, bound(bracket, "cityLevelMax") + 1);
    }
}

void CheckEvents(const Book& book, Problems& problems) {
    std::size_t names = 0;
    for (const Thing& thing : book.things) {
        // The longest list of a single thing counts, not the sum: lists of 40 and 60 names allow
        // 60 computer players.
        names = std::max(names, thing.Rows("BotNameCompendium").size());
        CheckBrackets(book, thing, problems);
    }
    for (const Thing& thing : book.things) {
        for (const Row* board : thing.Rows("LeaderboardBotSettingsEntry")) {
            if (board->Number("botCount") > static_cast<double>(names))
                problems.push_back(
                    {board->PlaceOf("botCount"),
                     board->Text("leaderboardId") + " has more computer players than there are names"});
        }
    }
}

}  // namespace Velmora::Authoring
