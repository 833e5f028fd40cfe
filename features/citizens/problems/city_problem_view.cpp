/*
 * Shows one problem in one of two forms, chosen by isComplete: an offer to accept or decline, or a
 * solved problem with its reward to claim. SetViewData fills the screen and, for a solved problem,
 * prepares the reward dispatcher that Claim later starts. The buttons share isAnswered, so the
 * first answer counts and later presses do nothing. Accepting closes the view and announces the
 * problem; claiming leaves it open until the dispatcher is done.
 */
#include "features/citizens/problems/city_problem_view.h"

#include "core/messaging/message_service.h"
#include "core/ui/ui_fader.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "features/citizens/problems/city_problem_messages.h"
#include "messages/city_problems.h"
#include "screens/rewards/reward_component.h"
#include "screens/rewards/reward_dispatcher.h"
#include "services/audio/audio_service.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

void CityProblemView::OnCreated() {
    acceptButton->clicked.Add(this, &CityProblemView::Accept);
    declineButton->clicked.Add(this, &CityProblemView::Decline);
    claimButton->clicked.Add(this, &CityProblemView::Claim);
}

void CityProblemView::SetViewData(const CityProblemViewData& data) {
    problem = data;
    const CityProblemModule& module = *data.cityProblemModule;
    rewardComponent->Initialize(data.rewards);
    title->LocalizeKey(data.cityProblemPropertyLoc);
    picture->SetUniqueId(module.PropertyId());
    flavorText->LocalizeKey(data.isComplete ? module.Info().completeTextId : module.Info().introTextId);
    // The two groups are switched in opposite ways, so a view that is filled again shows no
    // leftovers of the other form.
    for (SceneObject* part : {&acceptButton->Object(), &declineButton->Object(), &*troubleLook, &*rentHint})
        part->SetActive(!data.isComplete);
    for (SceneObject* part : {&claimButton->Object(), &*solvedLook}) part->SetActive(data.isComplete);
    if (!data.isComplete) return;
    // Sent synchronously, so the problem leaves its slot together with the grant. A save in
    // between would hold both the coins and the unpaid win.
    rewardDispatcher->onGranted = [] { Bus().Send(Synchronous(CompleteCurrentActiveCityProblemDirect{})); };
    // The view may already be closed when the ceremony ends, hence the check.
    rewardDispatcher->Configure(module.ContentId(), data.rewards, [this] {
        if (IsOpen()) Bus().Send(CloseCityProblemDirect{});
    });
}

// Another screen may take over in the middle of the flight.
void CityProblemView::DestroyView() {
    rewardDispatcher->CutShort();
}

void CityProblemView::Accept() {
    // The exchange returns the old value: false at the first press, which goes on, and true at the
    // next, which returns.
    if (std::exchange(isAnswered, true)) return;
    AudioService::Post(acceptButtonPress);
    Bus().Send(CloseCityProblemDirect{});
    Bus().Broadcast(StartCityProblem{.cityProblemModule = problem.cityProblemModule});
}

void CityProblemView::Decline() {
    if (!std::exchange(isAnswered, true)) Bus().Send(CloseCityProblemDirect{});
}

// Does not close the view itself; the callback given to Configure does so after the ceremony.
void CityProblemView::Claim() {
    if (std::exchange(isAnswered, true)) return;
    AudioService::Post(claimButtonPress);
    claimButton->SetInteractable(false);
    claimButtonUIFader->PlayFadeOutTween();
    rewardDispatcher->StartRewardCeremony();
}

void CityProblemView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // Back presses the visible button, so it passes the same isAnswered guard as a tap. During a
    // tutorial it asks to close the app instead.
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    (problem.isComplete ? claimButton : declineButton)->Click();
}

void CityProblemView::Describe(Description& view) {
    using Self = CityProblemView;
    view.Add<&Self::acceptButton, &Self::declineButton, &Self::claimButton, &Self::claimButtonUIFader,
             &Self::title, &Self::flavorText, &Self::picture, &Self::troubleLook, &Self::solvedLook,
             &Self::rentHint, &Self::rewardComponent, &Self::rewardDispatcher, &Self::acceptButtonPress,
             &Self::claimButtonPress>();
}

}  // namespace Velmora
