/*
 * Registers the character components by type; the relays' shared base, CharacterStateRelay, is not
 * among them.
 */
#include "ui/characters/character_animation.h"

namespace Velmora {

void RegisterUiCharactersComponents() {
    RegisterComponents<CharacterIdleBreaker, CharacterStateController, CharacterStateReceiver,
                       CharacterStateEnterRelay, CharacterStateExitRelay>();
}

}  // namespace Velmora
