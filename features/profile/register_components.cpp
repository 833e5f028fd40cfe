/*
 * Makes the profile components known to the engine and ties the contract view to the messages that
 * open and close it, as a screen that counts as a ceremony.
 */
#include "core/messaging/message_service.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/profile/player_profile_view.h"
#include "features/profile/token_collection_view.h"
#include "features/profile/token_slot.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "screens/states/feature_screens.h"

namespace Velmora {

void RegisterFeaturesProfileComponents() {
    RegisterComponents<PlayerProfileView, PlayerProfileSignedView, PlayerProfileConfirmationPopupView,
                       TokenSlot, TokenCollectionView, TokenInformationSheet>();
    AddScreen<OpenPlayerProfileView, ClosePlayerProfileView>(
        {.state = "PlayerProfileUxState", .view = "PlayerProfileView", .isCeremony = true});
    // In play only a tutorial opens it.
    RobotWords::AddStep(
        {"open contract", {}, [](Robot&, const TextNode&) { Bus().Broadcast(OpenPlayerProfileView{}); }});
}

}  // namespace Velmora
