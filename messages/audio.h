#pragma once

#include "core/messaging/message.h"
#include "engine/base/ref.h"

namespace Velmora {

// The player's two switches. They are kept in the preferences.
class IAudioProxy {
public:
    virtual void SetMusicIsMuted(bool value) = 0;
    virtual void SetSoundIsMuted(bool value) = 0;
    virtual bool GetIsMusicMuted() const = 0;
    virtual bool GetIsSoundMuted() const = 0;

protected:
    ~IAudioProxy() = default;
};

struct AudioProxyResponse : ResponseMessage {
    Ref<IAudioProxy> audioProxy;
};
struct AudioProxyRequest : RequestMessageFor<AudioProxyResponse> {};

}  // namespace Velmora
