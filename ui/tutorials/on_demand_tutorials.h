#pragma once

#include "core/ids/identifiable.h"
#include "core/time/action_cooldown.h"
#include "engine/scene/component.h"
#include "messages/ui_unique_id_type.h"

namespace Velmora {

// Makes the Button on its object close the mission view and play a tutorial.
class OnDemandTutorialLauncher : public Component, public IIdentifiable {
public:
    UniqueId GetUniqueId() const override { return uniqueId; }
    void SetUniqueId(const UniqueId& id) override;  // the tutorial; the empty id hides the button
    UIUniqueIdType ContextUniqueId() const { return contextUniqueId; }
    // The element whose tap is reported.
    void SetUniqueIdentificationComponentUniqueId(UIUniqueIdType type) {
        infoButtonUniqueIdComponentType = type;
    }

    void OnCreated() override;
    static void Describe(Description& launcher);

private:
    void OnTap() { cooldown.ExecuteIfAllowed(); }
    void LaunchOnDemandTutorial();

    std::string tutorialUniqueId;
    UIUniqueIdType contextUniqueId = UIUniqueIdType::None;
    UIUniqueIdType infoButtonUniqueIdComponentType = UIUniqueIdType::None;
    UniqueId uniqueId;
    ActionCooldown cooldown{[this] { LaunchOnDemandTutorial(); }};
};

}  // namespace Velmora
