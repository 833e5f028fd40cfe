#pragma once

namespace Velmora {

// Counts how long nothing has gone on in the city: no screen, ceremony or lesson, and no finger on it. For what comes
// unasked.
class CityRest {
public:
    void Begin() { seconds = 0; }
    bool HasLasted(double wantedSeconds);  // asked in each frame

private:
    double seconds = 0;
};

}  // namespace Velmora
