/*
 * Carries out the tutorial steps that act on the game itself: camera, currency, auction time,
 * background running and saving. Each OnExecute picks its action by the step's id, reading the
 * parameters from the step's target, value and quantity. Most actions send a message and end the
 * step at once. Steps that need a place in the scene call Locate instead and go on in
 * OnReceiveUniqueIdLocation, when the object is known. In the chains of Tell, the first one that
 * returns true stops the chain and leads to End.
 */
#include <ranges>
#include <sstream>

#include "core/actions/game_action_message.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "features/tutorials/steps/step_kinds.h"
#include "features/tutorials/tutorial_messages.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "messages/auction_time.h"
#include "messages/camera.h"
#include "messages/city.h"
#include "messages/currency.h"
#include "messages/doobers.h"
#include "messages/rewards.h"
#include "schema/database/tutorials/tutorial_step_infos.h"
#include "simulation/entities/equivalences.h"

namespace Velmora {

namespace {

// "2;-0.5"
Vector2 ParseOffset(std::string_view text, const std::string& sequence) {
    // "2;-0.5" gives (2, -0.5). A piece that can't be read is logged and dropped, and any count
    // other than two gives (0, 0), so "2;x" and "1;2;3" both mean no offset.
    std::vector<float> numbers;
    for (const auto piece : std::views::split(text, ';')) {
        std::istringstream stream(std::string(piece.begin(), piece.end()));
        // The data is written with a decimal point, which a player's own locale might not accept.
        stream.imbue(std::locale::classic());
        float number = 0;
        // The number must fill the whole piece, apart from spaces after it, so "2x" is refused and
        // not read as 2.
        if (stream >> number && (stream >> std::ws).eof())
            numbers.push_back(number);
        else
            DebugTools::LogError("Not able to parse coordinates in tutorial step ({0})", sequence);
    }
    return numbers.size() == 2 ? Vector2(numbers[0], numbers[1]) : Vector2(0, 0);
}

// The middle of the screen at the depth of the near plane, or the origin when there is no main
// camera.
Vector3 PointBeforeTheCamera() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return {0, 0, 0};
    return camera->ScreenToWorld(
        Vector3(Application::Current().Get<Display>().Size() / 2.0f, camera->settings.nearPlane));
}

}  // namespace

void TutorialCameraControlStep::OnExecute() {
    // A moving step doesn't end here: it needs the target's location first, and the flight is
    // started from OnReceiveUniqueIdLocation.
    if (IsTutorialStepId(Tags::MoveCamera) || IsTutorialStepId(Tags::MoveAndAlignCamera)) {
        const std::string_view target = StepTarget();
        // The target may carry an offset after a bar, as in "id|2;-0.5". Without a bar, find gives
        // npos and the substr below returns the whole text as the id.
        const std::size_t bar = target.find('|');
        if (bar != std::string_view::npos)
            targetOffset = ParseOffset(target.substr(bar + 1), tutorialStepInfo->uniqueId);
        return Locate(UniqueId(target.substr(0, bar)));
    }
    if (Tell(Tags::LockCamera, StartCameraFocus{}) || Tell(Tags::ReleaseCamera, StopCameraFocus{}) ||
        Tell(Tags::EnableBuildingDragCamera, EnableCameraDrag{}) ||
        Tell(Tags::RestrictMovementToProperty, RestrictBuildingMovement{.propertyId = TargetId()}) ||
        Tell(Tags::DisableMovementRestriction, DisableBuildingMovementRestriction{}))
        End();
}

// The camera follows a marker, so that an interrupted flight leaves nothing of the city displaced.
void TutorialCameraControlStep::OnReceiveUniqueIdLocation(const UniqueId&, SceneObject& object) {
    const Transform& place = object.GetTransform();
    SceneObject& marker = tutorialServiceProvider->CameraMarker();
    marker.GetTransform().SetRotation(place.Rotation());
    // The first number of the offset goes to z and the second to x: "2;-0.5" becomes (-0.5, 0, 2)
    // before it is turned by the inverse of the target's rotation. The height stays that of the
    // target.
    marker.GetTransform().SetPosition(place.Position() + glm::inverse(place.Rotation()) *
                                                             Vector3(targetOffset.y, 0, targetOffset.x));
    const bool mustAlignWithTarget = IsTutorialStepId(Tags::MoveAndAlignCamera);
    // An unreadable zoom falls back to MAX. The step's quantity is used as the yaw, cut to whole
    // degrees, only when the camera aligns with the target; otherwise it is 0.
    Communicator().Send(FocusCameraOnTarget{
        .target = &marker,
        .alignWithTarget = mustAlignWithTarget,
        .zoomValue = EnumParse<CameraFocusZoom>(StepValue()).value_or(CameraFocusZoom::MAX),
        .yawDegrees = mustAlignWithTarget ? static_cast<int>(StepQuantity()) : 0,
        .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
}

// An unreadable currency becomes Nothing, which transact below refuses with an error in the log.
CurrencyType::Enum InventoryControlTutorialStep::Currency() const {
    return EnumParse<CurrencyType::Enum>(StepTarget()).value_or(CurrencyType::Nothing);
}

// Negative quantities become 0 before the cast, since converting a negative float to an unsigned
// type is undefined.
std::uint64_t InventoryControlTutorialStep::Amount() const {
    return static_cast<std::uint64_t>(std::max(StepQuantity(), 0.0f));
}

void InventoryControlTutorialStep::OnExecute() {
    const auto transact = [this](TransactionTypes type) {
        if (Currency() != CurrencyType::Nothing)
            Communicator().Send(TransactionRequest{.transaction = {type, Amount(), Currency()}});
        else
            DebugTools::LogError("[InventoryControlTutorialStep] - error parsing currency type: {0}",
                                 StepTarget());
    };
    if (IsTutorialStepId(Tags::GivePlayerCardPack)) {
        Communicator().Send(
            Synchronous(RewardContainerOf<StoreAvailableRewardDirect>(TargetId(), {{TargetId(), 1}})));
    } else if (IsTutorialStepId(Tags::GivePlayerCurrency)) {
        // Giving currency takes three messages: the deposit itself, the Collect action with the
        // same amount, and the showing of the money.
        transact(TransactionTypes::Deposit);
        GameActionMessage::Broadcast<Tags::Collect>(Communicator(),
                                                    {CurrencyEquivalence::ConvertToUniqueId(Currency())},
                                                    static_cast<double>(Amount()));
        // With a value, the money is shown at the object of that id, so the method returns and
        // ShowMoney runs once the object is located. Without one it starts before the camera and
        // the step ends below.
        if (!StepValue().empty()) return Locate(UniqueId(StepValue()));
        ShowMoney(PointBeforeTheCamera());
    } else if (IsTutorialStepId(Tags::SetPlayerCurrency)) {
        // The last branch sends its message inside the condition. If the step's id fits that one
        // neither, the method returns without reaching End.
        transact(TransactionTypes::Set);
    } else if (!Tell(Tags::AddMoneyToPropertyWallet,
                     AddMoneyToPropertyWalletMessage{.propertyUniqueId = TargetId(),
                                                     .amountToAdd = Amount()})) {
        return;
    }
    End();
}

void InventoryControlTutorialStep::OnReceiveUniqueIdLocation(const UniqueId&, SceneObject& object) {
    ShowMoney(object.GetTransform().Position());
}

void InventoryControlTutorialStep::ShowMoney(const Vector3& origin) {
    Communicator().Broadcast(
        MoneyCollected{.elementPosition = origin, .moneyAmount = Amount(), .currencyType = Currency()});
}

// The automatic pause takes the target as the text of its cue and the value as the id of a
// tutorial.
void TutorialAuctionHouseStep::OnExecute() {
    if (Tell(Tags::PauseAuctionTime, PauseAuctionTime{}) ||
        Tell(Tags::ResumeAuctionTime, ResumeAuctionTime{}) ||
        Tell(Tags::EnableAuctionTimeAutoPause,
             EnableAuctionTimeAutoPause{.autoCue = StepTarget(), .tutorialId = UniqueId(StepValue())}) ||
        Tell(Tags::DisableAuctionTimeAutoPause, DisableAuctionTimeAutoPause{}))
        End();
}

// The step ends at once, and OnExit undoes the change by bringing the background tutorial to the
// front again.
void BackgroundTutorialControlStep::OnExecute() {
    tutorialServiceProvider->SendCurrentTutorialToBackground();
    End();
}

void BackgroundTutorialControlStep::OnExit() {
    tutorialServiceProvider->SendBackgroundTutorialToForeground();
}

void TutorialSaveStep::OnExecute() {
    tutorialServiceProvider->ForceSaveCurrentTutorial();
    // The save comes first. A target is optional here, and an empty one marks no tutorial as
    // needless.
    if (!TargetId().IsEmpty()) tutorialServiceProvider->MakeNeedless(TargetId());
    End();
}

void UnitTestTutorialStep::OnExecute() {
    Communicator().Broadcast(ExecuteTestTutorialStep{});
    End();
}

}  // namespace Velmora
