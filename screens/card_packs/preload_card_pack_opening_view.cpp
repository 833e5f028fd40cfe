#include "screens/card_packs/preload_card_pack_opening_view.h"

#include "engine/app/application.h"
#include "engine/assets/scenes.h"
#include "messages/ceremonies.h"

namespace Velmora {

void PreloadCardPackOpeningView::SetupCommunicatorCallback() {
    On<GetNumCardPacksToOpenRequest>(
        [this](const auto& request) { Reply(request, {.numPacksToOpen = numCardPacks}); });
}

void PreloadCardPackOpeningView::OnCreated() {
    Application::Current().Get<Scenes>().LoadOnTop("Scenes/" + std::string(CARD_PACK_OPENING_SCENE));
}

}  // namespace Velmora
