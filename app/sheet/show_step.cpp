/*
 * Gives the robot's scripts two steps, one that opens a view by name and one that closes it.
 * Opening picks the way each view needs: a message with the data it shows, a ceremony put in the
 * queue, or a direct call to the view manager. Cards are looked up at once, while other entities
 * are requested by message and waited for. Both steps then wait until the view manager confirms
 * the change, so the next step of the script finds the view there or gone.
 */
#include "app/sheet/show_step.h"

#include "core/ids/consts_filter.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/message_service.h"
#include "engine/robot/robot.h"
#include "engine/robot/steps.h"
#include "features/shop/views/shop_view.h"
#include "messages/backend.h"
#include "messages/cards.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/gameplay.h"
#include "messages/view_data.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "simulation/cards/card_inventory_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Show calls this again while it waits, so the name is looked up anew each time and has to stay a
// valid one.
ViewId ViewOf(const TextNode& step) {
    const ViewId view = ViewSelector::GetViewId(SubjectOf(step).Word());
    if (view == NoView) step.Fail("there is no such view");
    return view;
}

GameEntityPtr Card(const TextNode& id) {
    const GameEntityPtr card = CardInventoryService::Instance()->FindCard(UniqueId(id.Word()));
    if (!card) id.Fail("there is no such card");
    return card;
}

// The answer comes through a callback, so a temporary object is put into the world to receive it.
// The robot waits until the list is filled; an empty string from the condition means that the wait
// is over, and other words say what is amiss.
GameEntityPtr NewEntity(Robot& robot, const TextNode& id) {
    struct Asker : CommunicatorBehaviour {
        void SetupCommunicatorCallback() override {
            On<GameEntityByIdResponse>([this](const auto& response) { entities = response.content; });
        }
        std::vector<GameEntityPtr> entities;
    };
    Asker& asker = Application::Current().GetWorld().Create("Asker").Add<Asker>();
    asker.Communicator().Send(RequestEntities({UniqueId(id.Word())}));
    robot.Await(id, "for the entity", [&] { return asker.entities.empty() ? "there is none" : ""; });
    // The pointer is copied out before the object that holds the list is destroyed.
    const GameEntityPtr entity = asker.entities.front();
    asker.Object().Destroy();
    return entity;
}

// Starts the opening and doesn't wait for its end. A view that shows something particular needs
// its own case here, with the data in the message; the rest are added by the default one.
void Open(Robot& robot, const TextNode& step) {
    ViewManager& views = ViewManager::Instance();
    const ViewId view = ViewOf(step);
    // A function rather than a value, so that "of" is required just for the views that use it and
    // may be missing for others.
    const auto subject = [&]() -> const TextNode& { return step.Require("of"); };
    switch (view) {
        case View::BigCardView:
            return Bus().Send(BigCardViewEnter{.gameEntity = Card(subject()),
                                               .bigCardEnterSource = BigCardEnterSource::FromBuildMenu});
        // Three things belong together here: the ceremony for the card is queued, the upgrade of
        // the same card is requested, and then the view is added.
        case View::CardUpgradeCeremonyView:
            Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<CardUpgradeCeremony>(Card(subject()))});
            Bus().Broadcast(UpgradeRequest{.cardEntity = Card(subject())});
            return views.AddView(view);
        case View::DisplayMessagePopupView:
            return Bus().Send(DisplayMessagePopupRequest{.titleKey = "DATACORRUPTION_TITLE",
                                                         .descriptionKey = "DATACORRUPTION_MESSAGE"});
        case View::FeatureLockedView:
            return Bus().Send(FeatureLockedViewEnter{.featureEntity = NewEntity(robot, subject())});
        // The one view that needs two cards: the landmark in "of" and its property in "on". Both
        // are looked up among the cards of the inventory, so an unknown id fails before the
        // message is sent.
        case View::LockedLandmarkPopupView:
            return Bus().Send(ShowPreplacedBuildingPopup{.cardEntity = Card(subject()),
                                                         .propertyEntity = Card(step.Require("on"))});
        case View::LoginErrorDialog:
            return Bus().Broadcast(LoginFailed{.reason = FailureReason::LocalVersionBelowServerVersion,
                                               .dialogCallback = [] {}});
        case View::NarrativeIntroView:
            return Bus().Send(OpenNarrativeIntroView{});
        case View::NarrativeOutroCeremonyView:
            return Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<NarrativeOutroCeremony>(
                                                  std::vector{NewEntity(robot, subject())})});
        case View::NotImplementedDialog:
            // The feature is fixed, so the script names none.
            return Bus().Send(FeatureNotImplemented{.featureUniqueId = ConstsFilter::TrainStations});
        case View::OpenWorldMapLandmarkView:
            return Bus().Send(OpenWorldMapLandmarkViewEnter{
                .worldMapLandmarkData = std::make_shared<WorldMapLandmarkData>(
                    WorldMapLandmarkData{.cityId = UniqueId(subject().Word()), .isCityAvailable = true})});
        case View::ShopView:
            return views.AddView(view, ShopScreenViewData{});
        case View::VideoAdConfirmationPopupView:
            return Bus().Send(
                ShowVideoAdConfirmationPopup{.shopFreeTimedPackId = UniqueId(subject().Word())});
        default:
            // Views on the loading layer are handed a data object of their own type; others are
            // added without data.
            if (views.GetViewLayerId(view) != Layer::Loading) return views.AddView(view);
            views.AddView(view, std::make_shared<LoadingViewData>());
    }
}

void Show(Robot& robot, const TextNode& step) {
    Open(robot, step);
    // Messages may open the view some frames later, so the step ends only once the view is active,
    // and a little after that.
    robot.Await(step, "for the view",
                [&] { return ViewManager::Instance().IsViewActive(ViewOf(step)) ? "" : "it doesn't open"; });
    robot.Wait(0.1);
}

void Hide(Robot& robot, const TextNode& step) {
    const ViewId view = ViewOf(step);
    ViewManager::Instance().RemoveView(view, {}, true);
    // It waits for the instance to go, not just for the view to become inactive, so that showing
    // the same view next starts afresh.
    robot.Await(step, "for the view to go",
                [&] { return ViewManager::Instance().HasInstance(view) ? "it is still there" : ""; });
}

}  // namespace

void AddShowStep() {
    // Beside its subject, "show" accepts the words "of" and "on", which Open reads; "hide" needs
    // the name of the view alone.
    RobotWords::AddStep({"show", {"of", "on"}, Show});
    RobotWords::AddStep({"hide", {}, Hide});
}

}  // namespace Velmora
