#include "screens/loading/minigame_result_look.h"

#include "engine/scene/field_kinds.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "screens/loading/loading_flavor_text.h"

namespace Velmora {

void MinigameResultLook::Result::Describe(Description& result) {
    using Self = Result;
    result.Add<&Self::picture, &Self::ribbon, &Self::tips>();
}

void MinigameResultLook::Describe(Description& look) {
    using Self = MinigameResultLook;
    look.Add<&Self::usual, &Self::ribbon, &Self::won, &Self::lost>();
}

void MinigameResultLook::Show(bool isWon) {
    const Result& result = isWon ? won : lost;
    usual->SetActive(false);
    result.picture->SetActive(true);
    ribbon->SetColor(result.ribbon);
    Object().Get<LoadingFlavorText>()->keyPrefix = result.tips;
}

}  // namespace Velmora
