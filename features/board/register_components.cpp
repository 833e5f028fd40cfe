/*
 * Makes the board's features known to the engine through one call,
 * RegisterFeaturesBoardComponents. It registers the component types first, then the screens, which
 * tie an opening and a closing message to a state and a view, and last the named values that a
 * robot can read. The local template providers say which module an entity of a given type is built
 * with. The robot values hold no state of their own: a read looks up the component in the current
 * world and asks it.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/board/decks/chance_drummet_service.h"
#include "features/board/decks/screen/chance_drummet_hud_widget.h"
#include "features/board/decks/screen/chance_drummet_icon.h"
#include "features/board/decks/screen/chance_drummet_view.h"
#include "features/board/decks/screen/reward_card.h"
#include "features/board/start_square/orvane_reward_module.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/start_square/screen/orvane_ad_double_rewards_popup.h"
#include "features/board/start_square/screen/orvane_intro_animation.h"
#include "features/board/start_square/screen/orvane_view.h"
#include "features/board/wheel/screen/carousel_controller.h"
#include "features/board/wheel/screen/info_odds_popup.h"
#include "features/board/wheel/screen/stillyard_canvas.h"
#include "features/board/wheel/screen/stillyard_view.h"
#include "features/board/wheel/stillyard_modules.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "messages/navigation.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/states/feature_screens.h"
#include "simulation/entities/game_entity_template_service_provider.h"
#include "simulation/modules/rewards/scalable_reward_module.h"

namespace Velmora {

namespace {

// Ties three entity types of the wheel to one module each. An entity type without an entry here
// gets no module from this provider.
class GameEntityStillyardTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::StillyardSetup).With<StillyardSetupModule>();
        Add(GameEntityTypes::StillyardCards).With<StillyardCardModule>();
        Add(GameEntityTypes::StillyardSlot).With<StillyardSlotSetupModule>();
    }
};

// The day's candidate ids and the amounts sit on separate entities, this one and the scalable one
// below. OrvaneRewardHandler finds both by the day's name in the content id, so drawing a day of
// money needs both templates.
class GameEntityOrvaneRewardTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override { Add(GameEntityTypes::OrvaneReward).With<OrvaneRewardModuleV2>(); }
};

// ScalableRewardModule turns a reward id into an amount for a city level; the entity's own content
// id is what the drawn id is matched against.
class GameEntityOrvaneScalableRewardTemplateServiceProvider final : public GameEntityTemplateServiceProvider {
    void DeclareTemplates() override {
        Add(GameEntityTypes::OrvaneScalableReward).With<ScalableRewardModule>();
    }
};

// True when the ring has come to rest on the card that the wheel gives. The last entry of
// CardInstances is taken as the card in front, and its index must equal the wheel's RewardIndex.
// The angle must fit too: a cosine above 0.999 means less than about 2.6 degrees off, so a card
// that is still turning into place does not count yet.
bool FacesWonCard(const CarouselController& ring) {
    const auto wheel = Application::Current().GetWorld().FindFirst<StillyardServiceProvider>();
    if (ring.CardInstances().empty()) return false;
    const CardProxy& front = *ring.CardInstances().back();
    return front.CardIndex() == wheel->RewardIndex() && front.CosSin().x > 0.999f;
}

// Registers a value that is looked up when it is read, not now, so the component need not exist at
// registration. While the world has no T, the value is an empty RobotValue, which a reader can
// tell from false or 0. The reader is copied into the stored lambda because it outlives this call.
template <class T, class Read>
void AddValueOfFirst(const char* name, Read read) {
    RobotWords::AddValue(name, [read]() -> RobotValue {
        const auto found = Application::Current().GetWorld().FindFirst<T>();
        return found ? RobotValue(read(*found)) : RobotValue();
    });
}

}  // namespace

void RegisterFeaturesBoardComponents() {
    RegisterComponents<GameEntityStillyardTemplateServiceProvider, StillyardServiceProvider,
                       StillyardCityServiceProvider, StillyardView, StillyardCanvas, CarouselController,
                       StillyardCard, InfoOddsPopup, InfoOddsWidget>();
    RegisterComponents<GameEntityOrvaneRewardTemplateServiceProvider,
                       GameEntityOrvaneScalableRewardTemplateServiceProvider, OrvaneServiceProvider,
                       OrvaneView, OrvaneViewRewards, OrvaneViewReward, OrvaneIntroAnimation,
                       OrvaneCharacterController, OrvaneAdDoubleRewardsPopup>();
    RegisterComponents<ChanceCardDrawServiceProvider, DrummetCardDrawServiceProvider,
                       ChanceDrummetIconResourceProvider, ChanceDrummetIconInstance, ChanceDrummetView,
                       ChanceDrummetCard, ChanceRewardCard, DrummetRewardCard, DrummetCardRewardContainer,
                       ChanceDrummetHudWidget>();

    AddScreen<OpenStillyardView, CloseStillyardView>({.state = "StillyardUxState", .view = "StillyardView"});
    AddScreen<ChanceDrummetViewEnter, ChanceDrummetViewExit>(
        {.state = "ChanceDrummetUxState",
         .view = "ChanceDrummetView",
         .opens = UniqueId::Create<Tags::ChanceDrummetMenu>()});
    // Opening this screen enqueues an OrvaneCeremony instead of showing the view directly, so it
    // takes its turn among other queued ceremonies.
    AddScreen<OpenOrvaneView, CloseOrvaneView>(
        {.state = "OrvaneUxState", .view = "OrvaneView", .isCeremony = true, .open = [] {
             Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<OrvaneCeremony>()});
         }});

    AddValueOfFirst<StillyardServiceProvider>("coffer", [](auto& wheel) { return wheel.CofferValue(); });
    AddValueOfFirst<CarouselController>("ring shows the won card", &FacesWonCard);
    AddValueOfFirst<ChanceDrummetService>(
        "drummet reward waits", [](auto& decks) { return !decks.StateOfCity().unclaimedRewardId.IsEmpty(); });
    // The index runs from 0 to 6, so the robot reads 1 to 7, in step with the names "Day1" to
    // "Day7".
    AddValueOfFirst<OrvaneServiceProvider>("day of the week",
                                           [](auto& square) { return square.CurrentRewardIndex() + 1; });
    AddValueOfFirst<OrvaneServiceProvider>("daily reward waits",
                                           [](auto& square) { return square.HasAvailableReward(); });
}

}  // namespace Velmora
