#pragma once

#include <string>

namespace Velmora {

// How much of the number on a button the player has looked at. The preferences keep it, since the HUD is made anew
// for each visit to a city.
class KnownCount {
public:
    explicit KnownCount(std::string key) : key(std::move(key)) {}

    void Look(int count);     // the player sees what it stands for
    bool HasNews(int count);  // forgets what is gone, so that the next to come is news

private:
    std::string key;
};

}  // namespace Velmora
