/*
 * Gathers frame times until they add up to Watched and then judges them by their median, which a
 * few slow frames can't shift much.
 */
#include "engine/rendering/pace_keeper.h"

#include <algorithm>

#include "engine/graphics/renderer.h"

namespace Velmora {

namespace {

constexpr double Watched = 4;           // seconds
constexpr double SlowFrame = 1.0 / 28;  // a screen that shows every second picture gives 1/30

}  // namespace

void PaceKeeper::AddFrame(double seconds, RenderSettings& settings) {
    if (frames.empty()) sum = 0;
    frames.push_back(seconds);
    sum += seconds;
    if (sum < Watched) return;
    const auto middle = frames.begin() + std::ssize(frames) / 2;
    std::ranges::nth_element(frames, middle);
    const int level = std::min(settings.qualityLevel, settings.highestQualityLevel);
    // Lowered from the level in effect: a chosen level of 1 under a limit of 2 gives a limit of 0.
    if (*middle > SlowFrame && level > 0) settings.highestQualityLevel = level - 1;
    frames.clear();
}

}  // namespace Velmora
