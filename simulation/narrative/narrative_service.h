#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "simulation/narrative/narrative_service_provider.h"

namespace Velmora {

class GameActionMessage;
struct StoryEntityResponse;
struct ChapterEntitiesResponse;

// Loads the story of the open city and moves it on with every Complete action of its missions and sections.
class NarrativeService final
    : public ServiceCommunicatorBehaviour<NarrativeService, NarrativeServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnRecordsLoaded(const LoadDataResponse& response) { Provider().LoadData(response); }
    void OnGameAction(const GameActionMessage& action);
    void OnProgressToNextNarrative(const ProgressToNextNarrative& step);
    void RequestStory();
    void OnStory(const StoryEntityResponse& response);
    void OnChapter(const ChapterEntitiesResponse& response);
    void BuildStory(std::vector<GameEntityPtr> children);
    NarrativeServiceProvider& Provider() const;

    GameEntityPtr storyEntity;  // while its chapter is on its way
};

}  // namespace Velmora
