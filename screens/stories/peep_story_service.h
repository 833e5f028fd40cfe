#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/entities.h"

namespace Velmora {

class PeepStoryModule;
class PeepStoryServiceProvider;
class Template;

// Plays each citizen story of the current city once.
class PeepStoryService : public ServiceCommunicatorBehaviour<PeepStoryService, PeepStoryServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    void LoadStories();
    void OnStoriesLoaded(const GameEntityByIdResponse& response);
    void OnRecordLoaded(const LoadDataResponse& response);

    UniqueId currentSessionContext;
};

class PeepStoryServiceProvider : public ProviderFor<PeepStoryService, PeepStoryServiceProvider> {
public:
    std::vector<UniqueId> peepStoriesViewed;  // in the order they were shown
    UniqueId currentSessionId;

    int Priority() const override { return 0; }

    // A story counts as seen once it is queued, however the player leaves it.
    bool TryShowPeepStory(const UniqueId& storyId);
    void AddViewedPeepStory(const UniqueId& storyId) { peepStoriesViewed.push_back(storyId); }
    PeepStoryModule* GetPeepStoryModule(const UniqueId& storyId) const;
    void OnPeepStoryEntitiesLoaded(const std::vector<GameEntityPtr>& entities);

    void Clean() override;
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

    static void Describe(Description& provider);

private:
    void OnSoftRestart() override { Clean(); }

    std::shared_ptr<Template> peepStoryCutscene;
    OrderedMap<UniqueId, GameEntityPtr> stories;
};

}  // namespace Velmora
