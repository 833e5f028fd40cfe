#pragma once

#include "services/loading/loading_process_service.h"

namespace Velmora {

// Boots the game from its first scene: loads the services scene and the game scene, then leaves the rest to
// the GameLoadingServiceProvider that they bring. It stays for the whole run and does the same again when the
// game restarts, after everything was taken down.
class GameInitServiceProvider : public LoadingProcessServiceProvider {
public:
    int Priority() const override { return 0; }
    static void Describe(Description& provider);

    void OnCreated() override;
    void OnGameLoadingEndNotice() override;

protected:
    void BuildMachine(LoadingProcessService& service, LoadingStateMachine& machine) override;

private:
    Ref<SceneObject> loadingViewBootstrapper;  // shows the loading screen once it is switched on
    bool hasAttributionStarted = false;
};

}  // namespace Velmora
