/*
 * Carries out the tutorial steps that deal with screens, popups, buttons and the order of cards.
 * There are two ways through a step. Tell sends a message that needs no answer, and the step ends
 * at once. Ask sends a request and leaves the step open until OnReceiveResponse gets the awaited
 * answer, which is why a successful Ask returns without End. A popup is first looked up as a
 * layout and then opened by such a request.
 */
#include "core/log/debug_tools.h"
#include "features/tutorials/steps/step_kinds.h"
#include "features/tutorials/tutorial_messages.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "features/tutorials/ux/tutorial_pointers.h"
#include "messages/doobers.h"
#include "messages/player.h"
#include "messages/tutorial_control.h"
#include "messages/tutorials.h"
#include "schema/database/tutorials/tutorial_layout_infos.h"
#include "services/localization/localization_service.h"

namespace Velmora {

// The requests are tried first; the first one that fits keeps the step open and skips all that
// follows. Each request is built before Ask compares ids, so building one must have no side
// effects.
void TutorialUxControlStep::OnExecute() {
    if (Ask(Tags::WaitAuctionHouseInitialize, WaitAuctionHouseInitializeRequest{}) ||
        Ask(Tags::WaitShopInitialize, WaitShopInitializeRequest{}) ||
        Ask(Tags::WaitForDelay, WaitForDelayRequest{.delay = StepQuantity()}) ||
        Ask(Tags::WaitForViewOpened, WaitForViewOpenedRequest{.viewName = StepTarget()}) ||
        Ask(Tags::WaitForViewClosed, WaitForViewClosedRequest{.viewName = StepTarget()}) ||
        Ask(Tags::WaitForGameStoreViewReady, WaitForGameStoreViewReadyRequest{}) ||
        Ask(Tags::LockScrollers, LockScrollersRequest{}) ||
        Ask(Tags::UnlockScrollers, UnlockScrollersRequest{}))
        return;
    // The capsule opens under the player's taps.
    if (Ask(Tags::WaitForGachaRewardSummary, WaitForGachaRewardSummaryRequest{}))
        return tutorialServiceProvider->BlockInput(false);

    // The result is ignored because the test for OpenView below ends the step anyway. For another
    // target an OpenView step ends without sending a message here.
    if (StepTarget() == "PlayerProfileView") Tell(Tags::OpenView, OpenPlayerProfileView{});
    if (IsTutorialStepId(Tags::OpenView) ||
        Tell(Tags::ShowUIComponent, ShowUIComponent{.uiComponentID = TargetId()}) ||
        Tell(Tags::HideUIComponent, HideUIComponent{.uiComponentID = TargetId()}) ||
        Tell(Tags::DisableButton, DisableButton{.uiComponentID = TargetId()}) ||
        Tell(Tags::EnableButton, EnableButton{.uiComponentID = TargetId()}) ||
        Tell(Tags::EnableCeremonyPause, EnableCeremonyOverride{}) ||
        Tell(Tags::DisableCeremonyPause, DisableCeremonyOverride{}) ||
        Tell(Tags::ShowAllDoobers, ShowAllDoobersDirect{}) ||
        Tell(Tags::HideAllDoobers, HideAllDoobersDirect{}) ||
        Tell(Tags::ShowPlacementArrows, ShowPlacementArrows{}) ||
        Tell(Tags::HidePlacementArrows, HidePlacementArrows{}))
        End();
}

// Other responses may arrive while the step is open, and only the awaited one may end it.
void TutorialUxControlStep::OnReceiveResponse(const ResponseMessage& response) {
    if (IsAwaited(response)) End();
}

void TutorialViewControlTutorialStep::OnExecute() {
    if (IsTutorialStepId(Tags::ShowTutorialPopup)) return OpenTutorialPopupView();
    // Both closings wait for their response, the instant one too, so the next step doesn't begin
    // before the popup has answered.
    if (Ask(Tags::CloseTutorialPopup, CloseTutorialPopupViewRequest{}) ||
        Ask(Tags::CloseTutorialPopupInstant, CloseTutorialPopupViewRequest{.closeInstant = true}))
        return;
    if (Tell(Tags::OverrideOnScreenMrFendrakeBubble, OverrideSpeechBubble{.localizationKey = StepValue()}) ||
        Tell(Tags::ReleaseOnScreenMrFendrakeBubble, ReleaseSpeechBubble{}) ||
        Tell(Tags::PlayCharacterAnimation,
             PlayTutorialCharacterAnimation{.characterAnimationTrigger = TargetId()}))
        End();
}

// Some things are done in another way with a mouse, and have a text of their own for it.
static std::string TextFor(const std::string& key) {
    // With a mouse, the key "HINT" becomes "HINT_MOUSE" if such a text exists, and stays "HINT"
    // otherwise. The text found serves only as proof that the key exists; the key is what is
    // returned.
    std::string text;
    const std::string withMouse = key + "_MOUSE";
    return PlaysWithMouse() && LocalizationService::TryGetStaticValue(withMouse, text) ? withMouse : key;
}

void TutorialViewControlTutorialStep::OpenTutorialPopupView() {
    const TutorialLayoutInfos* layout = tutorialServiceProvider->FindLayout(TargetId());
    // A missing layout is logged and the step ended, since no popup would open whose response
    // could end it.
    if (!layout) {
        DebugTools::LogError("There is no tutorial layout {0}", StepTarget());
        return End();
    }
    // The step stays open until the popup responds. Place and buttons come from the layout, except
    // for the skip button, which depends on the step's own canSkip.
    Ask(Tags::ShowTutorialPopup,
        OpenTutorialPopupViewRequest{
            .tutorialLayoutComponents = {.tutorialPopupPosition = UniqueId(layout->position),
                                         .tutorialTextLocString = TextFor(StepValue()),
                                         .showContinueButton = layout->showContinueButton,
                                         .showCloseButton = layout->showCloseButton,
                                         .showSkipButton = canSkip}});
}

void TutorialViewControlTutorialStep::OnReceiveResponse(const ResponseMessage& response) {
    if (IsAwaited(response)) End();
}

// Needs no answer, so the step ends as soon as the message is sent.
void RepositionCardControlStep::OnExecute() {
    if (Tell(Tags::RepositionCard, RepositionCardAsFirst{.cardId = TargetId()})) End();
}

}  // namespace Velmora
