#pragma once

#include <string>

namespace Velmora {

// The people of the streets come in some looks, each with a model for every posture. Walking takes the two
// steps by turns; who looks around turns the head on a body that stands still.
inline constexpr int CitizenLooks = 10;
enum class CitizenPosture { Standing, LeftStep, RightStep, Body, Head };
inline constexpr int CitizenPostures = 5;

std::string CitizenModel(int look, CitizenPosture posture);

}  // namespace Velmora
