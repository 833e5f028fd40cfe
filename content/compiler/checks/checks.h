#pragma once

#include <map>

#include "content/compiler/book.h"

namespace Velmora::Authoring {

// What the game would only notice while it runs, often by leaving a thing out without a word.
void Check(const Book& book, Problems& problems);

void CheckIds(const Book& book, Problems& problems);
void CheckLinks(const Book& book, Problems& problems);
void CheckCards(const Book& book, Problems& problems);
void CheckCities(const Book& book, Problems& problems);
void CheckActions(const Book& book, Problems& problems);  // conditions and objectives
void CheckRewards(const Book& book, Problems& problems);
void CheckChances(const Book& book, Problems& problems);  // weights and ranges
void CheckEvents(const Book& book, Problems& problems);
void CheckTutorials(const Book& book, Problems& problems);

// What the game would run with, but a player would suffer from.
void CheckStories(const Book& book, Problems& problems);  // dead ends
void CheckLevelUnlocks(const Book& book, Problems& problems);
// `store` has the texts of the game store's tables, by their names.
void CheckCapsules(const Book& book, const std::map<std::string, Node>& store, Problems& problems);

}  // namespace Velmora::Authoring
