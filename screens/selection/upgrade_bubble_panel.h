/*
 * Declares the panel that shows and starts a card upgrade for one selected building. Initialize
 * supplies the selection, the buffs and the player, and may be called again for the next one.
 * TryQueueCardUpgradeCeremony checks everything anew when pressed.
 */
#pragma once

#include <memory>

#include "engine/scene/component.h"
#include "messages/currency.h"
#include "screens/states/selection_view_data.h"

namespace Velmora {

class BuildingUpgradeCeremony;
class Button;
class IBuffController;
class IPlayerProxy;
class LocalizedText;
struct BuffUISettings;

// The upgrade button of the selected building. It is there only while the card has the copies for it.
class UpgradeBubblePanel : public Component {
public:
    void Initialize(const BuildingSelectionViewData& selection, std::shared_ptr<const IBuffController> buffs,
                    std::shared_ptr<IPlayerProxy> player);
    bool IsUpgradable() const;
    void TryQueueCardUpgradeCeremony();

    Button& GetButton() const { return *button; }
    const std::shared_ptr<BuildingUpgradeCeremony>& UpgradeCeremony() const { return upgradeCeremony; }
    static void Describe(Description& bubble);

private:
    Price Cost() const;
    void ShowCost();
    std::uint64_t MissingCoins() const;

    Ref<Button> button;
    Ref<LocalizedText> upgradeCostText, upgradePossibilityCountText;
    // This and the two kinds of control above are listed in Describe. The fields below come from
    // Initialize or from later work.
    std::shared_ptr<const BuffUISettings> buffUiSettings;

    std::shared_ptr<GameEntity> gameEntity;
    Ref<SceneObject> selectedBuildingSceneObject;
    // Null when the selected scene object carries no WorldBuildingInstance.
    Ref<SimulationBuilding> simulationBuilding;
    std::shared_ptr<const IBuffController> buffController;
    std::shared_ptr<IPlayerProxy> playerProxy;
    // Empty until an upgrade has been requested; the next request replaces it.
    std::shared_ptr<BuildingUpgradeCeremony> upgradeCeremony;
    Price shownCost;
};

}  // namespace Velmora
