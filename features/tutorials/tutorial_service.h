#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "features/tutorials/tutorial_service_provider.h"
#include "messages/entities.h"

namespace Velmora {

struct GameEntityProcessTutorials : GameEntityByIdResponse {};
struct GameEntityProcessTutorialLayouts : GameEntityByIdResponse {};
struct TutorialStepEntitiesResponse : GameEntityByIdResponse {};

// Loads the tutorials and their record, and hands every message to the provider.
class TutorialService : public ServiceCommunicatorBehaviour<TutorialService, TutorialServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void SubscribeToLoading();
    void SubscribeToSteps();
    void OnRegister(TutorialServiceProvider& provider) override;

    // Subscribes a handler that takes the provider, and the message if it needs that.
    template <class T, class Handler>
    void ToProvider(Handler handler);

    void OnGameplayNotice();
    void OnRecordsLoaded(const LoadDataResponse& response);
    void OnFinalizeNotice();
    void OnTutorials(TutorialServiceProvider& provider, const GameEntityProcessTutorials& response);
    void OnSequences(TutorialServiceProvider& provider, const TutorialStepEntitiesResponse& response);

    GameEntityPtr finishedFtueFeature;  // unlocked once the first-time experience is over
};

}  // namespace Velmora
