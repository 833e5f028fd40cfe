#pragma once

#include "engine/assets/assets.h"

namespace Velmora {

// Reads the templates, animations and ceremonies of the screens behind the first loading screen, some in each frame, and keeps them:
// a view that opens for the first time then costs no more than one that opens again.
class Preloader {
public:
    Preloader();

private:
    void Step();

    std::vector<AssetKey> keys;
    std::vector<AssetLoad> loads;
};

}  // namespace Velmora
