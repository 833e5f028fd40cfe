#include "screens/stand_ins/stand_in_views.h"

#include "core/actions/game_action_message.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/city_levels.h"
#include "messages/game_session.h"

namespace Velmora {

void CeremonyStandInView::TransitionIn() {
    link.Initialize(Object(), [this](ICeremony&) {
        Send(ExitFeatureUnlockCeremonyView{});  // leads to the HUD from any of them
        link.CompleteAndUnregisterCeremony();
    });
}

}  // namespace Velmora
