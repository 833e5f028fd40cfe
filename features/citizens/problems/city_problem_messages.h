#pragma once

#include <string>

#include "engine/maths/vector.h"
#include "messages/rewards.h"

namespace Velmora {

class CityProblemModule;

// From the service to the bubbles.
struct ShowCityProblemBubbleDirect : DirectMessage {
    Vector3 position{0, 0, 0};
    std::shared_ptr<CityProblemModule> cityProblemModule;
    UniqueId propertyId;
    std::string propertyLoc;  // text key of the property's name
};
struct RemoveCityProblemBubbleOfPropertyDirect : DirectMessage {
    UniqueId propertyId;
};
struct RemoveAllCityProblemBubblesDirect : DirectMessage {};

// From the view, once the reward is granted.
struct CompleteCurrentActiveCityProblemDirect : DirectMessage {};

}  // namespace Velmora
