#include "screens/stand_ins/stand_in_views.h"

#include "core/actions/game_action_message.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/city_levels.h"
#include "messages/game_session.h"
#include "screens/ceremonies/card_pack_opening_ceremony.h"
#include "screens/ceremonies/city_level_up_ceremony.h"

namespace Velmora {

void CeremonyStandInView::TransitionIn() {
    link.Initialize(Object(), [this](ICeremony& ceremony) {
        if (const auto* levelUp = dynamic_cast<const CityLevelUpCeremony*>(&ceremony))
            Broadcast(CityLevelUpViewExit{.cityLevel = levelUp->cityLevel});
        else
            Send(ExitFeatureUnlockCeremonyView{});  // leads to the HUD from any of them
        link.CompleteAndUnregisterCeremony();
    });
}

void CardPackStandInView::SetupCommunicatorCallback() {
    const auto completePack = [this] {
        link.Initialize<CardPackOpeningCeremony>(Object(), [](ICeremony& pack) { pack.CompleteCeremony(); });
    };
    completePack();
    On<CardPackOpeningCeremonyStarting>(completePack);
    On<AllCeremoniesComplete>([this] {
        Send(ResumeSynchronization{.resumedBy = Name()});
        Send(CloseCardPackOpeningPreload{});
    });
}

}  // namespace Velmora
