#pragma once

#include "core/messaging/message_owner.h"
#include "core/space/layer_utils.h"
#include "messages/properties.h"
#include "world/gameplay/exit_input_receiver.h"

namespace Velmora {

class ITutorialProxy;
class WorldProperty;

class PropertyGridInputLayer : public ColliderInputLayer {
public:
    PropertyGridInputLayer()
        : ColliderInputLayer(
              {LayerUtils::LAYER_PROPERTY, LayerUtils::LAYER_PROPERTYCARD, LayerUtils::LAYER_GRID}) {}

    int Priority() const override { return 8; }
};

using PropertySelectionExitInputReceiver = GameplayerProviderExitInputReceiver<PropertyGridSelectionExit>;

// A tap on a plot buys it if the player can, and otherwise opens its panel. The ground of a plot that is owned
// does neither. While the sign with the price can't be seen, the tap brings that into view.
class PropertyGridSelectionInputReceiver : public InputReceiver<PropertyGridInputLayer>, public MessageOwner {
public:
    void ProcessInput(const InputReport& report) override;
    void UpdateCommunicator() override { ProcessMessages(); }
    std::string OwnerName() const override { return "PropertyGridSelectionInputReceiver"; }

    void SetPropertyInteractions(bool allow) { canInteractWithProperties = active = allow; }
    void SetExitReceiverEnabled(bool enable) { exitReceiver.SetEnabled(enable); }

private:
    void OnEnable() override;
    void OnDisable() override { exitReceiver.SetEnabled(false); }

    void Tap(const RaycastInfo& hits);
    void Show(const SceneObject& sign);
    void UnlockProperty(const WorldProperty& plot);
    void EnterPropertySelection(const WorldProperty& plot);
    void ExitPropertySelection();

    PropertySelectionExitInputReceiver exitReceiver;
    bool canInteractWithProperties = true;
    Ref<ITutorialProxy> tutorialProxy;
};

}  // namespace Velmora
