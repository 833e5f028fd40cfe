/*
 * Declares the service behind pauses, blockers, loading screen and plot purchases, with the
 * provider that offers it. It is created and destroyed with the game's services and owns two
 * objects in the shared canvas, which it must remove itself.
 */
#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "messages/input_blocking.h"
#include "ui/blocking/screen_blocker.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class IPlayerProxy;
class UiFrontEndServiceProvider;
struct TryToUnlockPropertyFromWorld;

// What belongs to no single screen: the blockers, the short pauses of input, opening the loading screen, and
// buying a plot.
class UiFrontEndService : public ServiceCommunicatorBehaviour<UiFrontEndService, UiFrontEndServiceProvider>,
                          public IUiInputPauseOwner {
public:
    // Follows the countdown and not the blocker object, so the answer holds even if that object is
    // missing.
    bool InputPaused() const override { return countdown.IsRunning(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    void SetupCommunicatorCallback() override;
    void OnScheduleUiInputPause(const ScheduleUiInputPause& pause);
    void OnOpenLoadingScreenWindow(const OpenLoadingScreenWindow& open);
    void OnTryToUnlockProperty(const TryToUnlockPropertyFromWorld& purchase);
    void Purchase(const TryToUnlockPropertyFromWorld& purchase, const std::shared_ptr<IPlayerProxy>& player);
    void AddBlockerViews();

    Ref<SceneObject> blocker;  // of the pauses
    Ref<SceneObject> inputBlocker;
    // The single countdown shared by overlapping pauses; the longest remaining time wins.
    BlockerDisablingProcessData countdown;
    // Tied to this service, through which it asks for the player.
    PendingAnswers answers{*this};
};

class UiFrontEndServiceProvider : public ProviderFor<UiFrontEndService, UiFrontEndServiceProvider> {
public:
    int Priority() const override { return 0; }
};

}  // namespace Velmora
