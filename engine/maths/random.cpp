/*
 * Draws numbers from a 64-bit counter that is scrambled anew for each result. Each kind of draw
 * first asks the script, and only when that is empty does it step the counter, so scripted draws
 * leave the sequence where it was. Identifiers run on a second counter. After SeedAllRandom,
 * generators made without a seed take theirs from a shared count, so the order in which they are
 * made decides what they get.
 */
#include "engine/maths/random.h"

#include <algorithm>
#include <atomic>
#include <random>

namespace Velmora {

namespace {

// Steps a counter by a fixed odd amount and scrambles it: short, quick, and without any bad seed.
std::uint64_t Next(std::uint64_t& state) {
    std::uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

// Where new generators take their seeds from in a run that is to repeat.
std::atomic<bool> isSeeded = false;
std::atomic<std::uint64_t> nextSeed = 0;

}  // namespace

Random::Random() {
    if (isSeeded) {
        // A copy, so Next doesn't move the shared count; it only spreads neighbouring counts far
        // apart.
        std::uint64_t counter = nextSeed++;
        Seed(static_cast<std::int64_t>(Next(counter)));
        return;
    }
    std::random_device device;
    Seed(static_cast<std::int64_t>(std::uint64_t{device()} << 32 | device()));
}

void Random::Seed(std::int64_t seed) {
    state = static_cast<std::uint64_t>(seed);
    guidState = ~state;
    script.clear();
}

int Random::Range(int from, int to) {
    // Subtracts in 64 bits, as the span of all ints doesn't fit in 32. An empty or reversed range
    // counts as 1, so it gives "from" and still uses up a draw.
    const std::uint64_t count = to > from ? static_cast<std::int64_t>(to) - from : 1;
    std::uint64_t offset;
    if (double draw; TakeScripted(draw)) {
        // A scripted 1 for [10, 20) would give offset 10, so it is held at 9.
        offset = std::min(static_cast<std::uint64_t>(draw * static_cast<double>(count)), count - 1);
    } else {
        // Scales 32 random bits without dividing: for a count of 5, half of their range gives 2.
        offset = (Next(state) >> 32) * count >> 32;
    }
    return static_cast<int>(from + static_cast<std::int64_t>(offset));
}

float Random::Range(float from, float to) {
    // Dividing by the highest 24-bit number, not by the number of steps, lets the share reach
    // exactly 1.
    constexpr double steps = (1 << 24) - 1;
    double share;
    if (!TakeScripted(share)) share = static_cast<double>(Next(state) >> 40) / steps;
    return static_cast<float>(from * (1 - share) + to * share);
}

double Random::NextDouble() {
    // A scripted 1 becomes the largest double below 1, because the end is excluded.
    if (double draw; TakeScripted(draw)) return std::min(draw, 1 - 0x1p-53);
    return static_cast<double>(Next(state) >> 11) * 0x1p-53;
}

std::string Random::Guid() {
    std::uint64_t halves[] = {Next(guidState), Next(guidState)};
    halves[0] = (halves[0] & ~0xF000ull) | 0x4000;           // version
    halves[1] = (halves[1] & ~(3ull << 62)) | (2ull << 62);  // variant
    std::string text;
    for (int digit = 0; digit < 32; digit++) {
        if (digit == 8 || digit == 12 || digit == 16 || digit == 20) text += '-';
        // Takes four bits at a time from the top, 16 digits from each half.
        text += "0123456789abcdef"[halves[digit / 16] >> (60 - digit % 16 * 4) & 15];
    }
    return text;
}

bool Random::TakeScripted(double& draw) {
    if (script.empty()) return false;
    draw = std::clamp(script.front(), 0.0, 1.0);
    script.pop_front();
    return true;
}

Random& SharedRandom() {
    // Never deleted, so it still works while other static objects are destroyed at exit.
    static Random& random = *new Random;
    return random;
}

void SeedAllRandom(std::int64_t seed) {
    SharedRandom().Seed(seed);
    // Set before isSeeded, so a thread that sees the flag also sees the new count. The shift
    // leaves each seed 2^32 counts before it runs into the next one's.
    nextSeed = static_cast<std::uint64_t>(seed) << 32;
    isSeeded = true;
}

}  // namespace Velmora
