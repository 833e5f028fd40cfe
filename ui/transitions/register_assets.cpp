/*
 * Registers TransitionLibrary as the record kind for assets ending in ".transitions.yaml".
 */
#include "engine/assets/records.h"
#include "ui/transitions/transition_library.h"

namespace Velmora {

void RegisterUiTransitionsAssets(Assets& assets) {
    AddRecordKind<TransitionLibrary>(assets, ".transitions.yaml");
}

}  // namespace Velmora
