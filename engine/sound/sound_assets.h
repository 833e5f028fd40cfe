#pragma once

namespace Velmora {

class Assets;

// Teaches the assets mixers, recordings (.wav) and recipes (.sound.yaml, see docs/sound.md). A recipe is
// computed when it is first heard.
void AddSoundAssets(Assets& assets);

}  // namespace Velmora
