/*
 * Gives a mini-game's loading screen the look of a win or a loss: Show copies one of two described
 * results into the mood picture, the ribbon and the key prefix of the LoadingFlavorText on the
 * same object.
 */
#include "screens/loading/minigame_result_look.h"

#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "screens/loading/loading_flavor_text.h"

namespace Velmora {

void MinigameResultLook::Result::Describe(Description& result) {
    using Self = Result;
    result.Add<&Self::mood, &Self::ribbon, &Self::tips>();
}

void MinigameResultLook::Describe(Description& look) {
    using Self = MinigameResultLook;
    look.Add<&Self::mood, &Self::ribbon, &Self::won, &Self::lost>();
}

void MinigameResultLook::Show(bool isWon) {
    const Result& result = isWon ? won : lost;
    mood->SetSprite(result.mood);
    ribbon->SetColor(result.ribbon);
    Object().Get<LoadingFlavorText>()->keyPrefix = result.tips;
}

}  // namespace Velmora
