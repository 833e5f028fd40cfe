#pragma once

#include <vector>

namespace Velmora {

struct RenderSettings;

// Lowers the quality by one level when frames stay slow, so that a weak graphics processor whose name tells nothing
// still gives a smooth game. Single slow frames, such as those that open a screen, change nothing.
class PaceKeeper {
public:
    // Of frames that a player sees; seconds are what it took, without waiting for the next one.
    void AddFrame(double seconds, RenderSettings& settings);
    void StartOver() { frames.clear(); }

private:
    std::vector<double> frames;
    double sum = 0;
};

}  // namespace Velmora
