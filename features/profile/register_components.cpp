#include "core/messaging/message_service.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/profile/player_profile_view.h"
#include "features/profile/token_collection_view.h"
#include "features/profile/token_slot.h"

namespace Velmora {

void RegisterFeaturesProfileComponents() {
    RegisterComponents<PlayerProfileView, PlayerProfileSignedView, PlayerProfileConfirmationPopupView,
                       TokenSlot, TokenCollectionView, TokenInformationSheet>();
    // In play only a tutorial opens it.
    RobotWords::AddStep(
        {"open contract", {}, [](Robot&, const TextNode&) { Bus().Broadcast(OpenPlayerProfileView{}); }});
}

}  // namespace Velmora
