#pragma once

#include "engine/scene/component.h"
#include "messages/ui_unique_id_type.h"

namespace Velmora {

// Marks an element of the interface for tutorials: its location is registered while it is shown.
//
//   - UniqueIdentificationComponent: { uiUniqueId: BuildButton, autoRegisterTapToLocalButton: true }
class UniqueIdentificationComponent : public Component {
public:
    UIUniqueIdType GetUIUniqueID() const { return uiUniqueId; }
    const UniqueId& GetUniqueID() const { return uniqueId; }
    // None is ignored. A former id still leads here until the element is hidden.
    void SetIdentification(UIUniqueIdType type);

    void RegisterUniqueIdLocation();
    void UnregisterUniqueIdLocation();
    void SendTap();  // the game action Tap with the element's id

    void OnCreated() override;
    void OnEnabled() override { RegisterUniqueIdLocation(); }
    void OnDisabled() override { UnregisterUniqueIdLocation(); }

    static void Describe(Description& component);

private:
    UIUniqueIdType uiUniqueId = UIUniqueIdType::None;
    bool autoRegisterTapToLocalButton = false;  // clicks of the button on this object are taps
    UniqueId uniqueId;
    std::vector<UniqueId> formerIds;
};

}  // namespace Velmora
