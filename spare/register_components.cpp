/*
 * Hands a fixed set of component classes to the engine's registration, in one function without
 * conditions or state. The classes are template arguments, so each needs its header included
 * above, and a renamed or removed class stops the build here instead of failing at run time.
 */
#include "engine/scene/component_type.h"
#include "spare/assets/visuals/authoring_markers.h"
#include "spare/core/pool/poolable_object.h"
#include "spare/features/minigames/kit/floating_object.h"
#include "spare/screens/card_packs/card_copy_poolable.h"
#include "spare/screens/cards/card_parts.h"
#include "spare/screens/cards/placeholder_cards.h"
#include "spare/screens/cards/toggle.h"
#include "spare/screens/ceremonies/property_upgrade_character_controller.h"
#include "spare/screens/hud/city_level_gauge.h"
#include "spare/screens/missions/mission_parts.h"
#include "spare/screens/selection/need_icon_item.h"
#include "spare/screens/support/video_ad_communication_component.h"
#include "spare/screens/video/video_size_fitter.h"
#include "spare/services/loading/tempory_game_restarter.h"
#include "spare/store/framework/ui/component_event_sender.h"
#include "spare/store/framework/ui/numeral_tweener.h"
#include "spare/store/framework/ui/scroll_paging_animator.h"
#include "spare/store/framework/ui/scroll_view_controller.h"
#include "spare/store/framework/ui/text_wrapper.h"
#include "spare/store/framework/util/scene_helpers.h"
#include "spare/store/views/widgets/decorations.h"
#include "spare/ui/flights/ephemeral_visual.h"
#include "spare/ui/text/label_effects.h"
#include "spare/ui/text/localized_image.h"
#include "spare/ui/tutorials/on_demand_tutorial_canceller.h"
#include "spare/ui/visuals/visual_instances.h"
#include "spare/ui/widgets/entity_type_widgets.h"
#include "spare/ui/widgets/level_gauge.h"
#include "spare/ui/widgets/localized_button.h"
#include "spare/ui/widgets/rarity_stars.h"
#include "spare/ui/widgets/signal_dispatcher.h"
#include "spare/world/effects/floating_currency_prop.h"
#include "spare/world/visuals/gym_visual_asset_data.h"

namespace Velmora {

// A new component joins by adding its header and its name to one of the lists. Plain structs that
// are only fields of a component, such as LockedControlGroup::StateElement, are not listed.
void RegisterSpareComponents() {
    // The two city level widgets stand here themselves; their shared base CityLevelGauge is not in
    // the lists.
    RegisterComponents<EditorOnlyHider, VisualAssetValidator, PoolableObject,
                       PropertyUpgradeCharacterController, CityLevelExperienceWidget, CityLevelWealthWidget,
                       VideoAdCommunicationComponent, TemporyGameRestarter, EntityTypeLabelItem,
                       BuildTabButton, FloatingCurrencyProp, SineWaveHover, NumeralTweener,
                       ScrollViewController, ScrollPagingAnimator, ComponentEventSender, CameraFrustumGuide,
                       TextWrapper, UnifyTextSize, FrameworkLocalizedText, LocalizedImage, RarityStars,
                       TextRevealAnimationComponent, HyperlinkOpener>();
    // Parts of cards and missions. DoubleObjectToggle is listed without its base Toggle, which has
    // a pure virtual method and so cannot be created.
    RegisterComponents<CollectButton, CopiesGivenControlGroup, DoubleObjectToggle, LevelUpControlGroup,
                       LockedControlGroup, LockGroup, LockIconGroup, LockReasonText,
                       PropertyStatsControlGroup, RewardGroup, RewardTag, UpgradeControlGroup>();
    // CardPackCard and ResourceCard add no code to PlaceholderCard, but they are types of their
    // own and each needs its own entry. The base is not listed.
    RegisterComponents<BigCardVisualInstance, CardPackCard, CardPackOpeningCardCopyPoolable, EphemeralVisual,
                       FloatingObject, FontMaterialSwap, GymVisualAssetData, LevelGauge, LocalizedButton,
                       NarrativeLogoVisualInstance, NeedIconItem, OnDemandTutorialCanceller, ResourceCard,
                       ScaleFitInViewport, SignalDispatcher, VideoSizeFitter>();
}

}  // namespace Velmora
