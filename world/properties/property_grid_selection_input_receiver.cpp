/*
 * Turns a finished touch on the city grid into a purchase, an opened panel, a camera move or the
 * end of the selection. ProcessInput lets a held touch through to Tap, which finds the plot from
 * the layers that were hit and picks the outcome. Opening and closing go out as messages, and the
 * service provider that owns this receiver answers them by switching taps and the exit receiver.
 * The tutorial proxy arrives by message after loading, and until then it blocks nothing.
 */
#include "world/properties/property_grid_selection_input_receiver.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/loading/loading_messages.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "messages/camera.h"
#include "messages/input_blocking.h"
#include "messages/player_action.h"
#include "messages/tutorial_proxy.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_property.h"
#include "world/properties/properties_comparer.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

namespace {

// The collider belongs to some object inside the plot, so the search goes up from it.
Ref<WorldProperty> PlotAt(const RaycastHit& hit) {
    const Ref<IProperty> plot = hit.collider->Object().GetAbove<IProperty>();
    return plot ? plot->GetProperty<WorldProperty>() : nullptr;
}

// It says what the lot costs. Stations and public services have none.
Ref<SceneObject> SignOfLotAt(const RaycastHit& hit) {
    const Ref<VisualProperty> lot = hit.collider->Object().GetAbove<VisualProperty>();
    return lot ? lot->Object().Find("Card") : nullptr;
}

// One corner off the screen is enough to fail. A sign without a canvas counts as unseen.
bool IsWhollySeen(const SceneObject& sign) {
    const Ref<Canvas> face = sign.GetBelow<Canvas>();
    if (!face) return false;
    const Vector2 screen(Application::Current().Get<Display>().Size());
    return std::ranges::all_of(face->Object().GetRect()->WorldCorners(), [&](const Vector3& corner) {
        const Vector2 place(Camera::Main()->WorldToScreen(corner));
        // Clamping leaves a point unchanged only inside the screen, borders included: on a 1920 by
        // 1080 display (1930, 500) becomes (1920, 500) and fails.
        return glm::clamp(place, Vector2(0), screen) == place;
    });
}

bool IsPropertyUnlockable(const GameEntity& plot) {
    const CardModule& card = plot.Require<CardModule>();
    return plot.Require<UnlockabilityModule>().Satisfied() && !card.Purchased() &&
           card.CopiesCount() >= card.CardPurchaseRequirement();
}

}  // namespace

void PropertyGridSelectionInputReceiver::OnEnable() {
    exitReceiver.SetEnabled(false);
    // The receiver is enabled anew whenever interactions come back, and without this check it
    // would subscribe once more each time.
    if (Communicator().HasCallback<TutorialProxyResponse>()) return;
    On<GameLoadingFinalizeNotice>([this] { Send(TutorialProxyRequest{}); });
    On<TutorialProxyResponse>(
        [this](const TutorialProxyResponse& response) { tutorialProxy = response.tutorialProxy; });
}

void PropertyGridSelectionInputReceiver::ProcessInput(const InputReport& report) {
    if (!canInteractWithProperties) return;
    GameActionMessage::Broadcast<Tags::Property>(Communicator());

    if (report.status != TouchStatus::End) {
        // A touch that stops counting as held clears active until it ends or interactions are
        // switched.
        if (!report.hold.IsHolding()) active = false;
        return;
    }
    active = true;
    if (report.hold.IsHolding()) Tap(report.Hits());
}

void PropertyGridSelectionInputReceiver::Tap(const RaycastInfo& hits) {
    const RaycastHit& body = hits[LayerUtils::LAYER_PROPERTY];
    const RaycastHit& sign = hits[LayerUtils::LAYER_PROPERTYCARD];
    const RaycastHit& ground = sign ? sign : hits[LayerUtils::LAYER_GRID];
    if (!body && !ground) return ExitPropertySelection();
    const Ref<WorldProperty> plot = PlotAt(body ? body : ground);
    // A hit that leads to no plot with an entity changes nothing, while a tap that hits nothing at
    // all ends the selection.
    if (!plot || !plot->Entity()) return;
    // The card that stands on a lot counts as its ground.
    const bool isOnGround = !body || body.collider->Object().GetAbove<VisualProperty>();

    const bool isRented = PropertiesComparer::GetPropertyTypeOrder(plot->GetUniqueId()) !=
                          PropertiesComparer::PropertyTypeOrder::Color;
    // A Color plot is bought by its ground alone: a tap on its body goes on to the panel even when
    // it could be bought.
    if ((isRented || isOnGround) && IsPropertyUnlockable(*plot->Entity())) {
        const Ref<SceneObject> price = SignOfLotAt(body ? body : ground);
        // Without a sign the purchase goes ahead at once. With one partly off the screen this tap
        // moves the camera, and a later one can buy.
        return price && !IsWhollySeen(*price) ? Show(*price) : UnlockProperty(*plot);
    }
    if (isOnGround && plot->IsPropertyOwned()) return;
    // A running tutorial holds back the panel, but not a purchase, which has returned above.
    if (!tutorialProxy || !tutorialProxy->IsTutorialOccurring()) EnterPropertySelection(*plot);
}

// Not the lot: its sign may stand so far aside that a narrow window never shows it.
void PropertyGridSelectionInputReceiver::Show(const SceneObject& sign) {
    using Options = FocusOnTargetSetupOptions;
    Send(FocusCameraOnTarget{.targetLocation = sign.GetTransform().Position(),
                             .options = Options::ReleaseControlWhenDone | Options::KeepZoom});
}

void PropertyGridSelectionInputReceiver::UnlockProperty(const WorldProperty& plot) {
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::OneSecond);
    CardModule& card = plot.Entity()->Require<CardModule>();
    Send(TryToUnlockPropertyFromWorld{.cardEntity = plot.Entity(),
                                      .cardAmountPrice = card.CopiesCount() != 0,
                                      .failureKey = "ERROR_POPUP_TITLE_NOMONEY"});
    // The card loses its new mark whatever comes of the request, as the result isn't looked at.
    card.SetNotNew();
    GameActionMessage::Broadcast<Tags::Tap>(Communicator(), {plot.Entity()->ContentId()});
}

void PropertyGridSelectionInputReceiver::EnterPropertySelection(const WorldProperty& plot) {
    Broadcast(PropertyGridSelectionEnter{.targetEntity = plot.Entity(), .targetObject = &plot.Object()});
    GameActionMessage::Broadcast<Tags::Open>(Communicator(), {ConstsFilter::PropertyPanelMenu});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::LockedPropertyWorldPressed);
}

void PropertyGridSelectionInputReceiver::ExitPropertySelection() {
    Broadcast(PropertyGridSelectionExit{});
    exitReceiver.SetEnabled(false);
    GameActionMessage::Broadcast<Tags::Close>(Communicator(), {ConstsFilter::PropertyPanelMenu});
}

}  // namespace Velmora
