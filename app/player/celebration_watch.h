#pragma once

#include <string>
#include <vector>

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

// Counts the windows that each new city level brings, from its party until the city has been the player's again for a
// moment, and logs them. Too many for a level are an error.
class CelebrationWatch : public CommunicatorBehaviour {
public:
    static constexpr std::ptrdiff_t MostWindows = 4;

    void OnLateUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void Begin(int newLevel);
    void End();

    int level = 0;  // 0 while no level is celebrated
    std::string city;
    std::vector<std::string> windows;
    std::string shown;
    double freeSeconds = 0;
};

}  // namespace Velmora
