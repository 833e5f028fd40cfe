#include "engine/scene/component_type.h"
#include "spare/assets/visuals/authoring_markers.h"
#include "spare/core/pool/poolable_object.h"
#include "spare/screens/cards/card_parts.h"
#include "spare/screens/cards/toggle.h"
#include "spare/screens/ceremonies/property_upgrade_character_controller.h"
#include "spare/screens/hud/city_level_gauge.h"
#include "spare/screens/missions/mission_parts.h"
#include "spare/screens/support/video_ad_communication_component.h"
#include "spare/services/loading/tempory_game_restarter.h"
#include "spare/store/framework/ui/component_event_sender.h"
#include "spare/store/framework/ui/numeral_tweener.h"
#include "spare/store/framework/ui/scroll_paging_animator.h"
#include "spare/store/framework/ui/scroll_view_controller.h"
#include "spare/store/framework/ui/text_wrapper.h"
#include "spare/store/framework/util/scene_helpers.h"
#include "spare/ui/text/label_effects.h"
#include "spare/ui/text/localized_image.h"
#include "spare/ui/widgets/entity_type_widgets.h"
#include "spare/ui/widgets/rarity_stars.h"
#include "spare/world/effects/floating_currency_prop.h"

namespace Velmora {

void RegisterSpareComponents() {
    RegisterComponents<EditorOnlyHider, VisualAssetValidator, PoolableObject,
                       PropertyUpgradeCharacterController, CityLevelExperienceWidget, CityLevelWealthWidget,
                       VideoAdCommunicationComponent, TemporyGameRestarter, EntityTypeLabelItem,
                       BuildTabButton, FloatingCurrencyProp, SineWaveHover, NumeralTweener,
                       ScrollViewController, ScrollPagingAnimator, ComponentEventSender, CameraFrustumGuide,
                       TextWrapper, UnifyTextSize, FrameworkLocalizedText, LocalizedImage, RarityStars,
                       TextRevealAnimationComponent, HyperlinkOpener>();
    RegisterComponents<CollectButton, CopiesGivenControlGroup, DoubleObjectToggle, LevelUpControlGroup,
                       LockedControlGroup, LockGroup, LockIconGroup, LockReasonText,
                       PropertyStatsControlGroup, RewardGroup, RewardTag, UpgradeControlGroup>();
}

}  // namespace Velmora
