#pragma once

#include <optional>

#include "core/services/service_provider.h"
#include "schema/save/narrative/narrative_save.h"
#include "simulation/narrative/narrative_progress.h"
#include "simulation/narrative/narrative_sections.h"

namespace Velmora {

// The story of the open city, and the places in those of all cities.
class NarrativeServiceProvider final : public ServiceProviderBehaviour {
public:
    int Priority() const override { return 100; }

    NarrativeProgress& Progress() const { return *tree.progress; }
    OrderedMap<UniqueId, NarrativeProgressionData> ProgressionPerContext() const;
    int MissionsCompleted() const { return missionsCompleted; }  // in all cities
    EpisodeNarrativeSection* CurrentEpisode() const;

    // From the story, its current chapter and the episodes of that.
    void InitializeHierarchy(GameEntityPtr storyEntity, std::vector<GameEntityPtr> children);
    void OnStoryMissing() { ++lastCompletedStory; }
    void NarrativeCompletionReceived(const UniqueId& id);
    // What that has completed in turn; the empty id when there is nothing more.
    UniqueId TakeQueuedCompletion();
    void ProgressToNext(EnumNarrative level);

    void SendNarrativeIntroViewed() const;
    UniqueId lastNarrativeIntroViewed = UniqueId::Create<Tags::Narrative>();

    void RetrieveLoadableData(AppSaveList& saves) override;
    void LoadData(const LoadDataResponse& response);
    void RetrieveSaveData(AppSaveList& saves) override;
    void Clean() override;

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override { Clean(); }
    void SendMissionsCompletedReport() const;
    void SendNarrativeReport() const;

    NarrativeTreeState tree{std::make_shared<NarrativeProgress>()};
    std::shared_ptr<Narrative> story;
    std::optional<NarrativeSave> loaded;  // for the other cities
    int lastCompletedStory = 0;
    int missionsCompleted = 0;
};

}  // namespace Velmora
