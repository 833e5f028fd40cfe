/*
 * Makes files ending in .bank.yaml readable as AudioBank assets, parsed by AudioBank::Read.
 */
#include "engine/assets/authored_kind.h"
#include "services/audio/audio_data.h"

namespace Velmora {

void RegisterServicesAudioAssets(Assets& assets) {
    AddAuthoredKind<AudioBank>(
        assets, ".bank.yaml", [](const TextNode& text, const std::string&) { return AudioBank::Read(text); });
}

}  // namespace Velmora
