#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/messaging/message_communicator.h"

namespace Velmora {

struct GetNarrativePeepStoryResponse;
struct ShowPeepStoryResponse;

// Opens the missions once the story and the ceremonies behind it are over. The HUD can't: it is gone meanwhile.
class MissionsAfterStory : public CommunicatorBehaviour {
    void SetupCommunicatorCallback() override;
};

// Opens the missions, after the citizens' story that belongs to the running one, if that is still unseen.
class NarrativeMissionButtonHandler {
public:
    static constexpr const char* ALL_MISSIONS_COMPLETE_KEY = "ERROR_ALLMISSIONSCOMPLETED";

    void SetCommunicator(MessageCommunicator& owners);  // and subscribes to its responses
    void DispatchNarrativePeepStoryRequest();

private:
    void OnShowNarrativePeepStoryResponse(const GetNarrativePeepStoryResponse& response);
    void OnShowPeepStoryResponse(const ShowPeepStoryResponse& response);
    void ShowMissionView();

    Ref<MessageCommunicator> communicator;
};

}  // namespace Velmora
