#include "engine/scene/component_type.h"
#include "features/profile/player_profile_view.h"
#include "features/profile/token_collection_view.h"
#include "features/profile/token_slot.h"

namespace Velmora {

void RegisterFeaturesProfileComponents() {
    RegisterComponents<PlayerProfileView, PlayerProfileSignedView, PlayerProfileConfirmationPopupView,
                       TokenSlot, TokenCollectionView, TokenInformationSheet>();
}

}  // namespace Velmora
