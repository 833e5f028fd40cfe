#pragma once

#include "services/loading/loading_process_service.h"

namespace Velmora {

// Loads the game, step by step, once everything that boots has come to life. Then it rests until somebody
// wants another city, a mini-game or a restart. A restart ends it: the scene that brought it goes, and brings
// a new one when it comes back.
class GameLoadingServiceProvider : public LoadingProcessServiceProvider {
public:
    int Priority() const override { return 1; }

protected:
    void BuildMachine(LoadingProcessService& service, LoadingStateMachine& machine) override;
};

}  // namespace Velmora
