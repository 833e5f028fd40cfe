/*
 * Fills and animates the row of one mission objective. Initialize must come first, since the
 * progress, the icon and the buttons rely on the objective it stores. The skip button only asks
 * the player; the payment is up to the callback given by the owner, which calls Flip once the
 * objective has been skipped. Sprites come separately, through InitializeSprite, because their
 * libraries may load later.
 */
#include "screens/missions/mission_list_item.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/dialogs.h"
#include "screens/missions/mission_widgets.h"
#include "screens/missions/way_to_goal.h"
#include "services/audio/audio_service.h"
#include "simulation/modules/missions/mission_objective.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"
#include "ui/tutorials/on_demand_tutorials.h"

namespace Velmora {

namespace {

constexpr float SCALED_UP = 1.3f, SCALE_UP_DURATION = 0.15f, SCALE_DOWN_DURATION = 0.15f,
                ROTATE_DURATION = 0.1f;

}  // namespace

void MissionListItem::Describe(Description& row) {
    using Self = MissionListItem;
    row.Add<&Self::tutorialLauncher, &Self::progressBar, &Self::goalIcon, &Self::description,
            &Self::progressionText, &Self::skipCostLabel, &Self::progressionContainer, &Self::checkmark,
            &Self::cardVisual, &Self::backgroundVisual, &Self::missionCompletedColor,
            &Self::missionIncompleteColor, &Self::skipButton, &Self::infoButtonUniqueIdComponent,
            &Self::cardFlip>();
}

void MissionListItem::Initialize(std::shared_ptr<MissionObjective> objective,
                                 std::function<void()> onSkipAccepted) {
    missionObjective = std::move(objective);
    // Set in both cases, so the visible side doesn't depend on the template's state. A skipped
    // objective needs nothing more, as its front stays hidden.
    ShowBack(missionObjective->IsSkipped());
    if (missionObjective->IsSkipped()) return;

    const bool isSatisfied = missionObjective->IsSatisfied();
    description->LocalizeKey(missionObjective->description);
    ShowProgress();
    checkmark->SetActive(isSatisfied);
    goalIcon->Object().SetActive(!isSatisfied);
    tutorialLauncher->SetUniqueId(missionObjective->tutorialUniqueId);
    if (isSatisfied) tutorialLauncher->Object().SetActive(false);
    // The way is looked up on each tap, so it fits the objective's state at that moment; without
    // one the tap does nothing.
    tutorialLauncher->Object().Get<Button>()->clicked.Add(this, [this] {
        if (const auto lead = WayToNeed(*missionObjective)) lead();
    });

    const std::string cost = std::to_string(missionObjective->skipCost);
    // A cost of zero hides the button, so such an objective can't be skipped from here.
    skipButton->Object().SetActive(missionObjective->skipCost != 0 && !isSatisfied);
    skipCostLabel->Localize({cost});
    // The handler keeps the callback and copies it into each request, so a player who declined can
    // ask again.
    skipButton->clicked.Add(this, [cost, onSkipAccepted = std::move(onSkipAccepted)] {
        Bus().Send(ConfirmationPopupRequest{.titleKey = "SKIPOBJ_POPUP_TITLE",
                                            .descriptionKey = "SKIPOBJ_POPUP_QUESTION",
                                            .descriptionLocArgs = {cost},
                                            .onAcceptCallback = onSkipAccepted});
    });
}

void MissionListItem::ShowProgress() {
    std::vector<std::string> texts;
    // Only the yes or no counts here; the formatted texts are dropped and the numbers are written
    // below.
    progressionContainer->SetActive(missionObjective->TryGetProgressionFormatted(texts));
    const bool isSatisfied = missionObjective->IsSatisfied();
    const double target = missionObjective->ProgressTotal();
    // A satisfied objective shows its full target whatever the counter says: 3 of 5 fills 0.6 of
    // the bar, but once satisfied it counts as 5 of 5 and the bar is full.
    const double current = isSatisfied ? target : missionObjective->ProgressValue();
    progressionText->LocalizeWithNoNumberFormatting(
        {LocalizedText::CompactNumber(current, isSatisfied), LocalizedText::CompactNumber(target, true)});
    // A target of zero leaves the bar empty instead of dividing by it.
    progressBar->SetFillAmount(target > 0 ? static_cast<float>(current / target) : 0);
    progressBar->SetColor(isSatisfied ? missionCompletedColor : missionIncompleteColor);
}

void MissionListItem::SetInfoButtonIdentification(int objectiveIndex) {
    using enum UIUniqueIdType;
    constexpr std::array ids = {MissionObjectiveInfo1, MissionObjectiveInfo2, MissionObjectiveInfo3};
    // Only the rows 0 to 2 have ids; a further one logs an error and keeps the identification it
    // had.
    if (objectiveIndex < 0 || objectiveIndex >= std::ssize(ids))
        return DebugTools::LogError("Unknown objectiveIndex :{0}, missionObjective.UniqueId = {1}",
                                    objectiveIndex, missionObjective->uniqueId);
    infoButtonUniqueIdComponent->SetIdentification(ids[objectiveIndex]);
    tutorialLauncher->SetUniqueIdentificationComponentUniqueId(ids[objectiveIndex]);
}

void MissionListItem::InitializeSprite(const LibraryHandler& libraries) {
    const UniqueId& icon = missionObjective->targetIconId;
    // Without an icon of its own the objective shows its goal's picture.
    goalIcon->SetSprite(libraries.GetLibraryElement(icon.IsEmpty() ? missionObjective->TargetGoal() : icon));
}

void MissionListItem::ShowBack(bool isBack) {
    cardVisual->SetActive(!isBack);
    backgroundVisual->SetActive(isBack);
}

void MissionListItem::Flip() {
    AudioService::Post(cardFlip);
    skipButton->SetInteractable(false);
    // The card turns by shrinking its width to zero, where the sides are swapped unseen, and
    // widening again. The steps take 0.15 + 0.1 + 0.1 + 0.15 = 0.5 seconds.
    GetTweens()
        .NewSequence(this)
        .Append(ScaleTo(Object(), Vector3(SCALED_UP), SCALE_UP_DURATION))
        .Append(ScaleTo(Object(), Axis::X, 0, ROTATE_DURATION))
        .AppendCallback([this] { ShowBack(true); })
        .Append(ScaleTo(Object(), Axis::X, SCALED_UP, ROTATE_DURATION))
        .Append(ScaleTo(Object(), Vector3(1), SCALE_DOWN_DURATION));
}

}  // namespace Velmora
