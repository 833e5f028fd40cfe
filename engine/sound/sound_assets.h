#pragma once

namespace Velmora {

class Assets;

// Teaches the assets to read sounds (.wav) and mixers (.mixer.yaml), and adds the game's own sounds, which
// are computed when they are first heard: "Sounds/Button", and all others that begin with "Sounds/".
void AddSoundAssets(Assets& assets);

}  // namespace Velmora
