#pragma once

namespace Velmora {

// For news that nobody has asked for: it waits until the player is at the HUD, where nothing is celebrated, taught or
// touched.
class CityRest {
public:
    void Begin() { seconds = 0; }
    bool HasLasted(double longEnough);  // to be asked once a frame

private:
    double seconds = 0;
};

}  // namespace Velmora
