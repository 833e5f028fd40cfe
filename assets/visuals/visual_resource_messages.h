#pragma once

#include "assets/resources/resource_messages.h"
#include "assets/visuals/assignable_visual_resource.h"
#include "core/messaging/message.h"

namespace Velmora {

class VisualResourceServiceProvider;

// Asks for the asset that belongs to a component's id. Each kind of provider has a message of its own:
//
//   struct TokenInstanceHasUpdated : VisualResourceDirectMessageFor<TokenResourceServiceProvider> {};
class VisualResourceDirectMessage : public DirectMessage {
public:
    Ref<IAssignableVisualResource> instance;
    void Init(IAssignableVisualResource& newInstance) { instance = &newInstance; }

    // Whether it is meant for this provider.
    virtual bool AllowTransfer(const VisualResourceServiceProvider& provider) const = 0;

    // The service hears all of them as one family.
    using Family = VisualResourceDirectMessage;

protected:
    static bool IsOfClass(const VisualResourceServiceProvider& provider, const Type& type);
};

template <class TProvider>
class VisualResourceDirectMessageFor : public VisualResourceDirectMessage {
public:
    bool AllowTransfer(const VisualResourceServiceProvider& provider) const override {
        return IsOfClass(provider, TypeOf<TProvider>());
    }
};

}  // namespace Velmora
