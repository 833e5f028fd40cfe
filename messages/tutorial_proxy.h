#pragma once

#include "core/messaging/message.h"
#include "engine/base/ref.h"

namespace Velmora {

// For those that have to keep still while a tutorial runs.
class ITutorialProxy {
public:
    virtual bool IsTutorialOccurring() const = 0;
    virtual bool IsTutorialProcessReady() const = 0;

protected:
    ~ITutorialProxy() = default;
};

struct TutorialProxyResponse : ResponseMessage {
    Ref<ITutorialProxy> tutorialProxy;
};
struct TutorialProxyRequest : RequestMessageFor<TutorialProxyResponse> {};

}  // namespace Velmora
