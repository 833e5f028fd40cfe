#pragma once

#include <optional>

namespace Velmora {

// Seconds that the game has been in front of the player on this device. Kept in the preferences, so it
// outlives a reset of the save.
class PlayTime {
public:
    PlayTime();

    int Seconds() const;
    void SetVisible(bool isVisible);
    void Store() const;

private:
    double Total() const;

    double before = 0;
    std::optional<double> visibleSince;
};

}  // namespace Velmora
