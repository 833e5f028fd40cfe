/*
 * Runs the scene that opens card packs one after another, with a phase that decides which
 * callbacks still count. A pack starts once both the pack and the number of packs to open have
 * arrived, in either order. It then goes through unwrapping, new cards, reveal and the flight to
 * the build menu, and may end with an offer of a bonus for a video. After that the scene either
 * waits for another pack or fades out, gives the main camera back and unloads itself.
 */
#include "screens/card_packs/card_pack_opening_ceremony_ui.h"

#include "core/space/camera_utilities.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/app/application.h"
#include "engine/assets/scenes.h"
#include "engine/input/input.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "messages/dialogs.h"
#include "screens/card_packs/opening_steps.h"
#include "screens/card_packs/preload_card_pack_opening_view.h"
#include "screens/card_packs/summary_steps.h"
#include "screens/ceremonies/card_pack_opening_ceremony.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/presentation.h"
#include "screens/hud/badges/card_badges.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/ads/ad_modules.h"
#include "simulation/modules/info/info_module.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr float BackdropSeconds = 0.25f;
constexpr double Patience = 1.5;  // seconds, for a pack or a popup that was promised
// Limits the flying cards, not the reward: TryStartCeremony and the steps still work with the full
// amounts.
constexpr std::uint64_t MostFlyingCardsOfOneReward = 8;

bool IsPackToCome() {
    return CeremonyQueueServiceProvider::IsToCome(CeremonyType::CardPackOpening);
}

}  // namespace

void CardPackOpeningCeremonyUI::Describe(Description& ceremony) {
    using Self = CardPackOpeningCeremonyUI;
    ceremony.Add<&Self::backdrop, &Self::mainPanel, &Self::cardPackOpeningUnwrap,
                 &Self::cardPackOpeningNewCards, &Self::cardPackOpeningReveal,
                 &Self::cardPackOpeningSendCardsToBuildMenu, &Self::popupEventServiceProvider, &Self::claim,
                 &Self::cardPackOpeningBegin, &Self::backgroundMusic, &Self::changeBackSnapshot>();
    ceremony.AddOperation<&Self::StartCeremonySteps, &Self::SkipToLastStep, &Self::DisableMainCamera,
                          &Self::EnableMainCamera>();
}

void CardPackOpeningCeremonyUI::SetupCommunicatorCallback() {
    On<CardPackOpeningCeremonyStarting>(&CardPackOpeningCeremonyUI::DispatchCeremonyReady);
    // The number may come before or after the pack, so both handlers end in TryStartCeremony,
    // which goes ahead only when it has the two.
    On<GetNumCardPacksToOpenResponse>([this](const GetNumCardPacksToOpenResponse& response) {
        numPacksToOpen = response.numPacksToOpen;
        TryStartCeremony();
    });
    On<CardRevealAutoFire>(&CardPackOpeningCeremonyUI::OnAutoFire);
    On<GameLoadingRestartNotice>(&CardPackOpeningCeremonyUI::CloseScene);
}

void CardPackOpeningCeremonyUI::OnCreated() {
    ConnectAwaitedSignals(Object());
    musicEvent = AudioService::Post(backgroundMusic);
    AudioService::Post(cardPackOpeningBegin);
    backdrop->Object().SetActive(false);
    mainPanel->Object().SetActive(false);
    // CloseScene resumes synchronization under the same type name.
    Send(GetNumCardPacksToOpenRequest{});
    // A video that is watched here isn't time away.
    Send(PauseSynchronization{.pausedBy = TypeNameOf(*this)});
}

void CardPackOpeningCeremonyUI::OnDestroyed() {
    // Covers a scene that is destroyed without passing through CloseScene. If the camera was
    // already given back, this does nothing.
    EnableMainCamera();
    ceremonyCommunicationComponent.CleanUp();
}

// --- one pack ---

void CardPackOpeningCeremonyUI::DispatchCeremonyReady() {
    ceremonyCommunicationComponent.Initialize<CardPackOpeningCeremony>(
        Object(), [this](const auto& pack) { OnCeremonyReceived(pack); });
}

void CardPackOpeningCeremonyUI::OnCeremonyReceived(const CardPackOpeningCeremony& pack) {
    // The flag is set only while waiting, so a pack that comes in another phase leaves it
    // untouched. A second pack in the same wait is ignored until Clean clears the flag.
    if (phase != Phase::Waiting || std::exchange(isCeremonyReceived, true)) return;
    adExtraRewardModule = pack.adExtraRewardModule;
    CardPackOpeningRewards sorter;
    sorter.InitializeRewards(pack.rewardsToDisplay, {pack.activeInventory}, pack.previousCardCopies);
    const std::vector<CardPackRewardData>& rewards = sorter.GetCardPackRewardDataList();
    popupEventServiceProvider->UpdateCardQuantity(static_cast<int>(pack.previousCardCopies.size()));

    // Each reward adds at most eight cards: amounts of 3 and 20 give 3 + 8 = 11.
    int totalCardCount = 0;
    for (const CardPackRewardData& entry : rewards)
        totalCardCount += static_cast<int>(std::min(entry.amountReceived, MostFlyingCardsOfOneReward));

    cardPackOpeningUnwrap->Initialize(pack.packId);
    // The callbacks chain the later steps: new cards lead to the reveal, the reveal to the flight,
    // and the flight to the bonus offer.
    cardPackOpeningNewCards->Initialize(rewards, [this] { SkipToLastStep(); });
    cardPackOpeningReveal->Initialize(rewards, [this] { StartSendCardsToBuildMenu(); });
    cardPackOpeningSendCardsToBuildMenu->Initialize(totalCardCount, [this] { TryShowAd(); });
    // A fresh controller drops the steps of the previous pack. The order in which steps are added
    // is the order in which they play.
    ceremonyStepController = {};
    ceremonyStepController.AddCeremonyStep(*cardPackOpeningUnwrap);
    ceremonyStepController.AddCeremonyStep(*cardPackOpeningNewCards);
    ceremonyStepController.AddCeremonyStep(*cardPackOpeningReveal);
    ceremonyStepController.AddCeremonyStep(*cardPackOpeningSendCardsToBuildMenu);
    TryStartCeremony();
}

void CardPackOpeningCeremonyUI::TryStartCeremony() {
    // When the number arrives first, this asks for the pack again, and OnCeremonyReceived comes
    // back here.
    if (!isCeremonyReceived) return DispatchCeremonyReady();
    if (!numPacksToOpen || phase != Phase::Waiting) return;
    // The number counts the packs still to come after this one: 2 becomes 1, and EndCeremony then
    // waits for another. It can drop below zero when more packs arrive than were announced.
    --*numPacksToOpen;
    Enter(Phase::Opening);
    mainPanel->Object().SetActive(true);
    mainPanel->SetOpacity(1);
    // The backdrop stays up between packs, so only the first one fades it in. The main camera goes
    // off when the fade is complete, since its picture still shows through until then.
    if (!backdrop->Object().IsActiveSelf()) {
        backdrop->Object().SetActive(true);
        backdrop->SetOpacity(0);
        backdropFade =
            Presentation::Fade(*backdrop, 1, BackdropSeconds).OnComplete([this] { DisableMainCamera(); });
    }
    PlayNextStep();
}

void CardPackOpeningCeremonyUI::PlayNextStep() {
    if (!ceremonyStepController.TryExecuteNextStep()) TryShowAd();
}

void CardPackOpeningCeremonyUI::OnAutoFire() {
    // Takes effect once per pack, and a signal outside the opening phase doesn't use up that one
    // time.
    if (phase == Phase::Opening && !std::exchange(ceremonyAutoTriggered, true)) PlayNextStep();
}

void CardPackOpeningCeremonyUI::SkipToLastStep() {
    if (phase != Phase::Opening) return;
    // The phase changes before the skip, so a further back press or callback can't skip again. The
    // target is the reveal, the third of the four steps, and the flight still follows it.
    Enter(Phase::Summary);
    ceremonyStepController.SkipToStep(*cardPackOpeningReveal);
}

void CardPackOpeningCeremonyUI::StartSendCardsToBuildMenu() {
    ceremonyStepController.SkipToStep(*cardPackOpeningSendCardsToBuildMenu);
    popupEventServiceProvider->ShowIncrementCardTotal();
    AudioService::Post(claim);
}

// --- the bonus for a video ---

void CardPackOpeningCeremonyUI::TryShowAd() {
    // Without a bonus the pack ends here, and the Offering phase is never entered.
    if (!adExtraRewardModule || adExtraRewardModule->IsEmpty()) return EndCeremony();
    Enter(Phase::Offering);
    answers.Ask(RequestEntities(adExtraRewardModule->AdExtraRewardIds()),
                [this](const auto& answer) { OfferBonus(answer.content); });
}

void CardPackOpeningCeremonyUI::OfferBonus(const std::vector<GameEntityPtr>& bonus) {
    // The answer may come after the patience has run out and the pack has ended, in which case no
    // popup is shown.
    if (phase != Phase::Offering) return;
    std::string names;
    for (const GameEntityPtr& reward : bonus) {
        if (!names.empty()) names += ", ";
        names += LocalizationService::GetDynamicValue(reward->Require<InfoModule>().Name());
    }
    // Wraps an answer so that it counts only while this object exists and the offer is open.
    // Accepting or declining changes the phase, so a second answer, or one after the timeout, does
    // nothing.
    const auto whileOffering = [self = Ref(this)](void (CardPackOpeningCeremonyUI::*answer)()) {
        return [self, answer] {
            if (self && self->phase == Phase::Offering) (*self.*answer)();
        };
    };
    Send(ConfirmationPopupRequest{
        .titleKey = AD_EXTRA_REWARD_POPUP_TITLE,
        .descriptionKey = AD_EXTRA_REWARD_POPUP_DESCRIPTION,
        .descriptionLocArgs = {names},
        .onAcceptCallback = whileOffering(&CardPackOpeningCeremonyUI::WatchAd),
        .onDeclineCallback = whileOffering(&CardPackOpeningCeremonyUI::EndCeremony)});
}

void CardPackOpeningCeremonyUI::WatchAd() {
    // Leaving the Offering phase stops its timeout, so a long video isn't cut off by OnUpdate.
    Enter(Phase::Watching);
    if (!adsHandler) adsHandler.emplace(Name());
    adsHandler->SendPlayVideoAdRequest(UniqueId::Create<Tags::Ad, Tags::Mission>(), [this](bool wasWatched) {
        // The scene may have begun to close during the video, for example on a loading restart.
        // The result is then dropped, and no bonus is granted.
        if (phase != Phase::Watching) return;
        // The bonus has to come before EndCeremony, which clears the module that lists it and
        // reads the number of packs that it raises.
        if (wasWatched) GrantBonus();
        EndCeremony();
    });
}

void CardPackOpeningCeremonyUI::GrantBonus() {
    std::vector<Reward> bonus;
    for (const UniqueId& id : adExtraRewardModule->AdExtraRewardIds()) bonus.push_back({id, 1});
    Send(Synchronous(
        RewardContainerOf<StoreAvailableRewardDirect>(adExtraRewardModule->Owner().ContentId(), bonus)));
    // The lower bound makes up for a negative number: -1 becomes 0 + 1 = 1, so EndCeremony waits
    // instead of leaving.
    numPacksToOpen = std::max(*numPacksToOpen, 0) + 1;  // it may be a pack, which needs a few frames to come
}

// --- between packs, and the end of the visit ---

void CardPackOpeningCeremonyUI::EndCeremony() {
    // The number is known by now, because no pack opens without it. Cleaning and the Waiting phase
    // both come before CompleteCeremony, since OnCeremonyReceived rejects a pack while the old
    // flag or phase stands.
    Clean();
    if (*numPacksToOpen <= 0 && !IsPackToCome()) return Leave();
    Enter(Phase::Waiting);
    ceremonyCommunicationComponent.CompleteCeremony();
}

void CardPackOpeningCeremonyUI::Clean() {
    adExtraRewardModule = nullptr;
    cardPackOpeningUnwrap->ResetStep();
    cardPackOpeningNewCards->ResetStep();
    cardPackOpeningReveal->ResetStep();
    cardPackOpeningSendCardsToBuildMenu->ResetStep();
    mainPanel->Object().SetActive(false);
    isCeremonyReceived = ceremonyAutoTriggered = false;
}

// Every phase change goes through here, so that each phase starts with its full patience.
void CardPackOpeningCeremonyUI::Enter(Phase next) {
    phase = next;
    secondsIdle = 0;
}

void CardPackOpeningCeremonyUI::OnUpdate() {
    const bool isHeld = Application::Current().Get<Input>().IsBackHeld();
    // Reacts to the press, not to the hold. The exchange has to stand first in the condition: it
    // then runs every frame and also records the release, without which a second press would go
    // unnoticed.
    if (!std::exchange(isBackButtonPressed, isHeld) && isHeld) SkipToLastStep();

    secondsIdle += Application::Current().GetClock().DeltaTime();
    if (phase == Phase::Waiting) WatchForPacks();
    if (phase != Phase::Offering) return;
    // A popup may be dropped, or closed by others, without an answer.
    if (ViewManager::Instance().HasInstance(View::ConfirmationPopupView)) secondsIdle = 0;
    // The time runs only while no popup is open, which also limits the wait for the bonus entities
    // and for the popup to appear.
    if (secondsIdle > Patience) EndCeremony();
}

// Leaving too early does no harm: a pack that finds no scene has one loaded.
void CardPackOpeningCeremonyUI::WatchForPacks() {
    const std::shared_ptr<ICeremony> playing = CeremonyQueueServiceProvider::Playing();
    const bool isPackPlaying = playing && playing->GetCeremonyType() == CeremonyType::CardPackOpening;
    // Another ceremony would play hidden behind the backdrop, so the scene leaves at once. Without
    // a backdrop nothing is covered, and the usual patience applies.
    const bool coversAnother = playing && !isPackPlaying && backdrop->Object().IsActiveSelf();
    // Only a pack that is playing or queued renews the patience. A positive numPacksToOpen alone
    // doesn't, so a promised pack that never comes can't hold the scene open.
    if (isPackPlaying || IsPackToCome()) secondsIdle = 0;
    if (coversAnother || secondsIdle > Patience) Leave();
}

void CardPackOpeningCeremonyUI::Leave() {
    // With no backdrop up there is nothing to fade, so the scene closes directly.
    if (!backdrop->Object().IsActiveSelf()) return CloseScene();
    Enter(Phase::Leaving);
    // The camera has to be back before the fade, so that there is a picture behind the thinning
    // backdrop.
    EnableMainCamera();
    Broadcast(CardPackOpeningFadesOut{});
    ScheduleUiInputPause::Schedule(UiInputPauseDuration::HalfSecond);
    // A fade-in that is still running would work against the fade-out, and its completion would
    // turn the main camera off again.
    backdropFade.Kill();
    backdropFade = Presentation::Fade(*backdrop, 0, BackdropSeconds).OnComplete([this] { CloseScene(); });
}

// Reached at the end of the fade-out, directly from Leave, or on a loading restart in any phase.
// The Leaving phase makes late popup and video answers harmless, and killing the fade keeps its
// completion from closing the scene a second time.
void CardPackOpeningCeremonyUI::CloseScene() {
    Enter(Phase::Leaving);
    backdropFade.Kill();
    Clean();
    EnableMainCamera();
    AudioService::Post(changeBackSnapshot);
    AudioService::Stop(musicEvent);
    ceremonyCommunicationComponent.CompleteAndUnregisterCeremony();
    Application::Current().Get<Scenes>().Unload("Scenes/" + std::string(CARD_PACK_OPENING_SCENE));
    // At once, so that the next pack sees that it has to announce itself.
    Send(Synchronous(CloseCardPackOpeningPreload{}));
    Send(ResumeSynchronization{.resumedBy = TypeNameOf(*this)});
    Object().SetActive(false);
}

void CardPackOpeningCeremonyUI::DisableMainCamera() {
    // The stored camera also records that this ceremony turned it off, so repeated calls do
    // nothing. If there was no camera, the field stays null and EnableMainCamera has nothing to
    // undo.
    if (disabledCamera) return;
    disabledCamera = CameraUtilities::GetCamera();  // none between two cities
    if (disabledCamera) CameraUtilities::DisableMainCamera();
}

void CardPackOpeningCeremonyUI::EnableMainCamera() {
    // Clearing the field in the same step lets Leave, CloseScene and OnDestroyed all call this,
    // with the camera enabled once per disabling.
    if (std::exchange(disabledCamera, nullptr)) CameraUtilities::EnableMainCamera();
}

}  // namespace Velmora
