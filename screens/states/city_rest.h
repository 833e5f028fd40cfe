#pragma once

#include "engine/base/ref.h"

namespace Velmora {

class ITutorialProxy;

// Counts how long nothing has gone on in the city: no screen, ceremony or lesson, and no finger on it. For what comes
// unasked.
class CityRest {
public:
    void Begin() { seconds = 0; }
    bool HasLasted(double wantedSeconds, const Ref<ITutorialProxy>& tutorials);  // asked in each frame

private:
    double seconds = 0;
};

}  // namespace Velmora
