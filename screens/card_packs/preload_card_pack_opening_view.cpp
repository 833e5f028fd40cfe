#include "screens/card_packs/preload_card_pack_opening_view.h"

#include "engine/app/application.h"
#include "engine/assets/scenes.h"
#include "messages/ceremonies.h"
#include "screens/card_packs/card_pack_opening_ceremony_ui.h"

namespace Velmora {

void PreloadCardPackOpeningView::SetupCommunicatorCallback() {
    On<GetNumCardPacksToOpenRequest>(
        [this](const auto& request) { Reply(request, {.numPacksToOpen = numCardPacks}); });
}

void PreloadCardPackOpeningView::OnCreated() {
    // A restart that waits for another load removes all views, but the scene that came with this one goes on.
    if (Application::Current().GetWorld().FindFirst<CardPackOpeningCeremonyUI>()) return;
    Application::Current().Get<Scenes>().LoadOnTop("Scenes/" + std::string(CARD_PACK_OPENING_SCENE));
}

}  // namespace Velmora
