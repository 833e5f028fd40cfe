#pragma once

#include <string>

#include "core/messaging/message.h"

namespace Velmora {

// Whoever sends the player out of the game for a while, into a shop or a video, pauses the check that would
// restart the game on return, and resumes it afterwards. One resume is enough for any number of pauses.
struct PauseSynchronization : DirectMessage {
    std::string pausedBy;
    template <class T>
    void Init(const T& sender) {
        pausedBy = TypeNameOf(sender);
    }
};
struct ResumeSynchronization : DirectMessage {
    std::string resumedBy;
    template <class T>
    void Init(const T& sender) {
        resumedBy = TypeNameOf(sender);
    }
};

// The login tells how long the player may be away.
struct SynchronizationDataSetup : DirectMessage {
    int inBackgroundMaxTime = 0;  // seconds
};

}  // namespace Velmora
