#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"

namespace Velmora {

struct ShowPeepStoryResponse : ResponseMessage {
    bool isPeepStoryPlaying = false;  // false for a story that was seen already, or that the city lacks
};
struct ShowPeepStoryRequest : RequestMessageFor<ShowPeepStoryResponse> {
    UniqueId contentId;
};

}  // namespace Velmora
