#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "core/synchronization/synchronization_messages.h"
#include "engine/base/date_time.h"

namespace Velmora {

class SynchronizationServiceProvider;

// A scene may give these to the provider. They are only kept: the limit that counts is the login's.
struct SynchronizationSettings {
    bool overrideServerTime = false;
    int overridenBackgroundTime = 300;  // seconds

    static void Describe(Description& settings);
};

// Loads the game anew when the player comes back to it after too long a time, or on another day.
class SynchronizationService
    : public ServiceCommunicatorBehaviour<SynchronizationService, SynchronizationServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;
};

class SynchronizationServiceProvider
    : public ProviderFor<SynchronizationService, SynchronizationServiceProvider> {
public:
    static void Describe(Description& provider);
    int Priority() const override { return 0; }
    const SynchronizationSettings& Settings() const { return settings; }

    // The check is made while it runs: from the end of loading, except for pauses.
    void StartSynchronization();
    void StopSynchronization(std::string_view stoppedBy);
    void SetSynchronizationData(const SynchronizationDataSetup& setup);
    void SetBackgroundMaxTime(int seconds);  // from now on the login's limit doesn't count

    int InBackgroundMaxTime() const { return inBackgroundMaxTime; }
    bool IsRunning() const { return isRunning; }
    const std::string& StoppedBy() const { return stoppedBy; }
    double ElapsedTime() const { return elapsedTime; }  // of the last absence
    bool IsGameInBackground() const { return isGameInBackground; }

    void ReloadTime();

    // Losing the focus counts like being paused; whoever gets both notices makes the check twice.
    void OnPauseChanged(bool isPaused) override { BackgroundChanged(isPaused); }
    void OnFocusChanged(bool hasFocus) override { BackgroundChanged(!hasFocus); }

private:
    void BackgroundChanged(bool isInBackground);
    void CheckTimeElapsed();

    SynchronizationSettings settings;
    int inBackgroundMaxTime = 17600;
    bool isServerTimeOverriden = false;
    bool isRunning = false;
    bool isGameInBackground = false;
    std::string stoppedBy;
    double timerStartTime = 0;
    double elapsedTime = 0;
    DateTime startDate;
};

}  // namespace Velmora
