#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/messaging/message_owner.h"

namespace Velmora {

class IInventory;
class SceneObject;

// Opens what nothing in the game opens: the upgrade on the whole screen, and the gauge of the player's level.
class CelebrationsPage : public DebugMenuPage, public MessageOwner {
public:
    CelebrationsPage() : DebugMenuPage("Celebrations") {}
    void Draw(DebugMenuContext& context) override;
    std::string OwnerName() const override { return "CelebrationsPage"; }

private:
    void DrawGauge(DebugMenuContext& context);
    void DrawUpgrades(DebugMenuContext& context);

    std::shared_ptr<const IInventory> inventory;
    Ref<SceneObject> gauge;
};

}  // namespace Velmora
