/*
 * Forwards a component's creation, start, enabling and disabling to four events, each raised
 * directly from the matching engine callback with no state kept in between.
 */
#pragma once

#include "engine/scene/bound_event.h"

namespace Velmora {

// Lets a scene bind calls to the moments of an object's life.
class ComponentEventSender : public Component {
public:
    BoundEvent<> onAwakeEvent, onStartEvent, onEnableEvent, onDisableEvent;

    void OnCreated() override { onAwakeEvent(); }
    void OnStart() override { onStartEvent(); }
    void OnEnabled() override { onEnableEvent(); }
    void OnDisabled() override { onDisableEvent(); }

    // The names are written out as strings, so renaming a field leaves its described name as it
    // was.
    static void Describe(Description& sender) {
        sender.Add("OnAwakeEvent", &ComponentEventSender::onAwakeEvent);
        sender.Add("OnStartEvent", &ComponentEventSender::onStartEvent);
        sender.Add("OnEnableEvent", &ComponentEventSender::onEnableEvent);
        sender.Add("OnDisableEvent", &ComponentEventSender::onDisableEvent);
    }
};

}  // namespace Velmora
