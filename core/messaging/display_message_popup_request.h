#pragma once

#include <string>
#include <vector>

#include "core/messaging/message.h"

namespace Velmora {

// Shows the player a text and waits until it is closed.
struct DisplayMessagePopupRequest : DirectMessage {
    std::string titleKey;
    std::string descriptionKey;
    std::vector<std::string> descriptionLocArgs;
    std::function<void()> onCompleteCallback;
};

}  // namespace Velmora
