#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class GameEntity;
class ScalableRewardModule;
class SimulationBuilding;
class SimulationProperty;
struct NeedDependency;

// A peep thought is a citizen's wish: a home wants a need served, a business wants customers, or a lot wants an
// upgrade.
enum class PeepThoughtKind { ResidentialNeeds, BusinessNeeds, PropertyUpgrade };

// Names a wish. A lot has at most one of each kind, but one for each of its homes.
struct PeepThoughtKey {
    PeepThoughtKind kind = PeepThoughtKind::ResidentialNeeds;
    UniqueId property;
    UniqueId building;  // of a home

    bool operator==(const PeepThoughtKey&) const = default;
};

// A wish as its bubble and its dialogue show it.
class BasePeepThoughtData {
public:
    PeepThoughtKey key;
    UniqueId type;  // the kind as an id, by which the bubble picks its library of icons
    UniqueId iconId;
    Vector3 position{0, 0, 0};
    UniqueId characterVisualId;

    // Keys of texts.
    std::string characterNameLoc;
    std::string peepThoughtFlavorLoc;  // what the citizen says while the wish is open
    std::string rewardFlavorLoc;       // and once it is met
    std::string peepThoughtObjectiveKey;
    std::vector<std::string> peepThoughtObjectiveArgs;  // the names of the lot and of the need

    std::shared_ptr<ScalableRewardModule> scalableRewardModule;
    std::shared_ptr<GameEntity> lot;
    std::shared_ptr<SimulationBuilding> building;        // of a home
    std::shared_ptr<const NeedDependency> needAffected;  // nullptr for an upgrade
};

// From the service to the bubbles.
struct ShowPeepThoughtBubble : DirectMessage {
    std::shared_ptr<BasePeepThoughtData> data;
};
struct SatisfyPeepThought : DirectMessage {
    PeepThoughtKey key;
};
struct RemovePeepThoughtBubble : DirectMessage {
    PeepThoughtKey key;
};
struct RemovePeepThoughtDebugBubble : DirectMessage {  // nobody listens
    UniqueId propertyId;
};

// From the dialogue to the service. Completing grants what the wish's reward module has generated last.
struct DeclinePeepThought : DirectMessage {
    PeepThoughtKey key;
};
struct CompletePeepThought : DirectMessage {
    PeepThoughtKey key;
};

}  // namespace Velmora
