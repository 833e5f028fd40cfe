#pragma once

#include <memory>

#include "engine/base/ref.h"
#include "messages/gameplay.h"

namespace Velmora {

class SceneObject;
struct NeedDependency;

// The need shortcut lists the cards that would serve one need of one building.

enum class NeedShortcutEnterSource { Default, FromPlacement, FromPeepThoughtsView };

struct NeedShortcutViewData {
    std::shared_ptr<GameEntity> buildingEntity;
    Ref<SceneObject> buildingSceneObject;
    std::shared_ptr<const NeedDependency> needAffected;
    NeedShortcutEnterSource needShortcutEnterSource = NeedShortcutEnterSource::Default;

    bool IsValid() const { return buildingEntity && buildingSceneObject; }
};

struct NeedShortcutViewEnter : GameplayMessage, NeedShortcutViewData {
    void Set(const NeedShortcutViewData& data) { static_cast<NeedShortcutViewData&>(*this) = data; }
};
struct NeedShortcutViewExit : GameplayMessage {};

// Comes before BuildingPlacementEnter when the shortcut is left for placing. The back button sends it too, but
// leaves the grid as it is.
struct NeedShortcutViewSwitchOut : BroadcastMessage {
    bool ignoreGridActivationCount = false;
};
// Comes between BuildingPlacementExit and NeedShortcutViewEnter when that placing is cancelled.
struct NeedShortcutViewSwitchIn : BroadcastMessage {};

}  // namespace Velmora
