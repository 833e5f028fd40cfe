/*
 * Turns draws from a generator into numbers in a range, places in a list of weights and owners of
 * slots. The weighted index walks running shares until they reach the draw, while slots go out by
 * whole shares first and need a draw just for the rest.
 */
#include "core/util/random_choice.h"

#include "engine/maths/rounding.h"

namespace Velmora {

int GetRandomNumber(Random& random, int minimum, int maximum) {
    return Truncate<int>(GetRandomNumber(random, static_cast<double>(minimum), static_cast<double>(maximum)));
}

double GetRandomNumber(Random& random, double minimum, double maximum) {
    return random.NextDouble() * (maximum - minimum) + minimum;
}

double GetRandomNumber(Random& random, float minimum, float maximum) {
    return random.NextDouble() * (maximum - minimum) + minimum;
}

int GetRandomWeightedIndex(Random& random, std::span<const int> weights) {
    std::int64_t sum = 0;
    for (const int weight : weights) sum += weight;
    // Drawn before the sum is tested; otherwise a list without weight would leave the generator
    // one number behind.
    const double draw = random.NextDouble();
    if (sum == 0) return 0;
    double share = 0;
    for (std::size_t i = 0; i < weights.size(); i++) {
        share += static_cast<double>(weights[i]) / static_cast<double>(sum);
        if (draw <= share) return static_cast<int>(i);
    }
    return 0;
}

int Detail::OwnerOfSlot(std::span<const float> weights, int index, int totalCount) {
    float sum = 0;
    for (const float weight : weights) sum += weight;
    if (!(sum > 0)) return -1;

    int assigned = 0;
    float restSum = 0;
    std::vector<float> rests;
    for (std::size_t i = 0; i < weights.size(); i++) {
        // Weights 1, 1, 2 and 5 slots give shares of 1.25, 1.25 and 2.5. Slots 0 to 3 go to places
        // 0, 1, 2, 2 without a draw; for slot 4 a draw of 0.3 passes the rest 0.25 and stops at
        // place 1.
        const float share = weights[i] / sum * static_cast<float>(totalCount);
        const float whole = std::floor(share);
        assigned += Truncate<int>(whole);
        if (index < assigned) return static_cast<int>(i);
        rests.push_back(share - whole);
        restSum += rests.back();
    }
    while (assigned < totalCount) {
        const float draw = SharedRandom().Range(0.0f, restSum);
        float reached = 0;
        const int before = assigned;
        for (std::size_t i = 0; i < rests.size(); i++) {
            reached += rests[i];
            if (reached < draw) continue;
            if (index < ++assigned) return static_cast<int>(i);
        }
        if (assigned == before) break;  // nobody is left to take a slot
    }
    return 0;
}

}  // namespace Velmora
