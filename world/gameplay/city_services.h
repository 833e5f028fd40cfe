#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Starts the services whose providers come with a city's scene: they have to hear of the loading before that.
class CityServices : public Component {
public:
    void OnCreated() override;
};

}  // namespace Velmora
