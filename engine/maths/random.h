#pragma once

#include <cstdint>
#include <deque>
#include <initializer_list>
#include <string>

namespace Velmora {

// A generator of random numbers. The same seed gives the same numbers on every machine, and every call takes
// exactly one of them, so the order of calls is part of what a player or a test gets to see.
class Random {
public:
    Random();  // a seed of its own each time
    explicit Random(std::int64_t seed) { Seed(seed); }

    void Seed(std::int64_t seed);
    // What the next calls use, from 0 for the lowest result to 1 for the highest. Then the generator goes on.
    void Script(std::initializer_list<double> draws) { script.assign(draws); }

    int Range(int from, int to);        // [from, to); "from" when there is nothing between
    float Range(float from, float to);  // both ends included
    float Value() { return Range(0.0f, 1.0f); }
    double NextDouble();  // [0, 1)

    // A version-4 identifier, "f47ac10b-58cc-4372-a567-0e02b2c3d479". These have numbers of their own and
    // don't disturb the rest.
    std::string Guid();

private:
    bool TakeScripted(double& draw);

    std::uint64_t state = 0;
    std::uint64_t guidState = 0;
    std::deque<double> script;
};

// The source for everything that needs no generator of its own. Main thread only.
Random& SharedRandom();

// Makes a run repeat: seeds SharedRandom, and every generator that is made without a seed from now on.
void SeedAllRandom(std::int64_t seed);

}  // namespace Velmora
