#pragma once

#include "engine/assets/assets.h"

namespace Velmora {

class Font;

// Reads the templates, animations and ceremonies of the screens behind the first loading screen, some in each frame,
// and keeps them. It also draws the letters that all languages share. A view that opens for the first time then costs no more
// than one that opens again.
class Preloader {
public:
    Preloader();

private:
    void Step();

    std::vector<AssetKey> keys;
    std::vector<AssetLoad> loads;
    std::vector<std::shared_ptr<Font>> fonts;
    char32_t nextLetter;
};

}  // namespace Velmora
