#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "content/compiler/book.h"

namespace Velmora::Authoring {

// The most that a player can make of a city with the cards that its story has given so far: no pack holds anything,
// and money comes with time. Room doesn't count, since a building that is put away keeps its wealth.
class StoryTown {
public:
    struct Card {
        const Thing* thing;
        int level;

        // The entry for the card's level in one of its lists; 0 without the row.
        double At(const Row* row, std::string_view field) const;
        double Points(const std::string& need) const;  // that it asks for or supplies
    };

    StoryTown(const Book& book, std::string city);

    void ReachLevel(int reached) { levels[city] = std::max(levels[city], reached); }
    void Complete(const Thing& mission);
    // Goals that count from their beginning can rely on the reward that came with them, and on nothing else.
    StoryTown BeforeLastReward() const;

    bool IsOpen(const Thing& card) const;
    // The lots and buildings that an id, or one made of tags, stands for.
    std::vector<Card> Cards(const std::string& filter) const;

    double Wealth() const;
    double WealthNeededFor(int cityLevel) const;
    double Population() const;
    double RentWithoutSupply() const;
    // The homes that could get so much of a need if every business stood beside them.
    int SuppliedHomes(const std::string& homes, const std::string& need, double amount) const;
    int Upgrades(const std::string& filter) const;  // that lead to the cards' levels

private:
    void ReadWayTo(const std::string& destination);
    int LevelOf(const Thing& card) const;

    const Book& book;
    std::string city;
    std::map<std::string, int> levels;  // of each city, at the least
    std::set<std::string> completed;
    std::map<std::string, double> copies, lastReward;
};

}  // namespace Velmora::Authoring
