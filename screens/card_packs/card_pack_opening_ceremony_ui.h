/*
 * Declares the component that takes the pack opening scene from its first pack to the way out. The
 * screens of the scene are separate components held by Ref, while the step controller, the
 * communication with the ceremony and the pending answers live inside this object. One phase and a
 * few flags are the state that messages, taps and updates share. Packs come in one by one, so the
 * count still expected is kept apart from the phase.
 */
#pragma once

#include "engine/animation/tween.h"
#include "messages/entities.h"
#include "screens/card_packs/card_pack_opening_rewards.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "screens/ceremonies/ceremony_step_controller.h"
#include "services/audio/audio_service.h"
#include "simulation/ads/ads_handler.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class AdExtraRewardModule;
class Camera;
class CanvasGroup;
class CardPackOpeningCeremony;
class CardPackOpeningFinalRevealStep;
class CardPackOpeningNewCardsStep;
class CardPackOpeningSendCardsToBuildMenuStep;
class CardPackOpeningUnwrapStep;
class CPOBuildMenuPopupEventServiceProvider;

// Runs the scene in which packs are opened. One visit shows all packs that follow each other; it ends when no more
// are to come, whatever was announced. The player has their content already: only the bonus for a video is granted
// here.
class CardPackOpeningCeremonyUI : public CommunicatorBehaviour {
public:
    static constexpr const char* AD_EXTRA_REWARD_POPUP_TITLE = "MISSION_POPUP_BONUSCARDPACK_TITLE";
    static constexpr const char* AD_EXTRA_REWARD_POPUP_DESCRIPTION = "MISSION_POPUP_BONUSCARDPACK_TEXT";

    // Adds no check of its own to PlayNextStep. A guard against starting twice has to be in that
    // method or at the caller.
    void StartCeremonySteps() { PlayNextStep(); }
    void SkipToLastStep();  // to the summary
    void DisableMainCamera();
    void EnableMainCamera();

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    static void Describe(Description& ceremony);

private:
    // The phases exclude each other, so offering a bonus and watching its video can't both be
    // current. A new object is in Waiting.
    enum class Phase { Waiting, Opening, Summary, Offering, Watching, Leaving };

    void SetupCommunicatorCallback() override;
    void DispatchCeremonyReady();
    void OnCeremonyReceived(const CardPackOpeningCeremony& pack);
    void TryStartCeremony();
    void OnAutoFire();
    void PlayNextStep();
    void StartSendCardsToBuildMenu();
    void TryShowAd();
    void OfferBonus(const std::vector<GameEntityPtr>& bonus);
    void WatchAd();
    void GrantBonus();
    void EndCeremony();
    void Clean();
    void Enter(Phase next);
    void WatchForPacks();
    void Leave();
    void CloseScene();

    Ref<CanvasGroup> backdrop, mainPanel;
    Ref<CardPackOpeningUnwrapStep> cardPackOpeningUnwrap;
    Ref<CardPackOpeningNewCardsStep> cardPackOpeningNewCards;
    Ref<CardPackOpeningFinalRevealStep> cardPackOpeningReveal;
    Ref<CardPackOpeningSendCardsToBuildMenuStep> cardPackOpeningSendCardsToBuildMenu;
    Ref<CPOBuildMenuPopupEventServiceProvider> popupEventServiceProvider;
    std::string claim, cardPackOpeningBegin, backgroundMusic, changeBackSnapshot;

    // Bound to this very object from its construction on, so it must not outlive the component or
    // be carried over to another one.
    PendingAnswers answers{*this};
    CeremonyCommunicationComponent ceremonyCommunicationComponent;
    CeremonyStepController ceremonyStepController;
    std::shared_ptr<const AdExtraRewardModule> adExtraRewardModule;
    std::optional<AdsHandler> adsHandler;
    // Empty and zero differ: empty means there is no count, zero that all announced packs have
    // come. With three announced and two here it stands at 1. A bare truth test of the optional
    // holds for zero too, so compare the value.
    std::optional<int> numPacksToOpen;  // that were announced and haven't come yet
    AudioEventReference musicEvent;
    Ref<Camera> disabledCamera;
    Tween backdropFade;
    Phase phase = Phase::Waiting;
    double secondsIdle = 0;
    bool isCeremonyReceived = false, ceremonyAutoTriggered = false;
    bool isBackButtonPressed = false;
};

}  // namespace Velmora
