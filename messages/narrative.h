#pragma once

#include <tuple>

#include "engine/base/ordered_map.h"
#include "messages/missions.h"

namespace Velmora {

// The levels of the story.
enum class EnumNarrative { All, Story, Chapter, Episode, Mission };

// A place in the story of a city. All four numbers count from 1.
struct NarrativeProgressionData {
    int story = 0;
    int chapter = 0;
    int episode = 0;
    int mission = 0;
    MissionStatus status = MissionStatus::Unavailable;
    UniqueId context;  // the city

    bool IsValid() const { return story != 0 && chapter != 0 && episode != 0 && mission != 0; }
    std::tuple<int, int, int, int> ToVersion() const { return {story, chapter, episode, mission}; }
    bool IsSameMission(const NarrativeProgressionData& other) const {
        return ToVersion() == other.ToVersion();
    }
};

struct GetNarrativeProgressionResponse : ResponseMessage {
    OrderedMap<UniqueId, NarrativeProgressionData> progressions;  // by city
};
struct GetNarrativeProgressionRequest : RequestMessageFor<GetNarrativeProgressionResponse> {};

// The player has seen the opening screen of an episode.
struct NarrativeIntroViewed : BroadcastMessage {
    UniqueId introViewed;
};

// An episode is over. The entities are the episode and, if that was its last, the chapter.
struct NarrativeCompleteBroadCast : BroadcastMessage {
    EnumNarrative narrativeType = EnumNarrative::All;
    std::vector<std::shared_ptr<GameEntity>> narrativeEntities;
};

}  // namespace Velmora
