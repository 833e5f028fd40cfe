#pragma once

#include "world/gameplay/gameplay_service.h"
#include "world/properties/property_grid_selection_input_receiver.h"

namespace Velmora {

// The mode in which the panel of a plot is open. Plots take no taps then, nor while a building is selected or
// in the player's hand.
class PropertySelectionServiceProvider : public GameplayServiceProvider {
public:
    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage& message) override;
    void ReceiveGameplayNotice(const GameLoadingGameplayNotice&) override { SetInteractions(true); }

    const std::shared_ptr<GameEntity>& SelectedProperty() const { return targetPropertyEntity; }

    void OnCreated() override { SetInteractions(true); }
    void OnDestroyed() override { SetInteractions(false); }

private:
    void OnSoftRestart() override { targetPropertyEntity = nullptr; }
    void SetInteractions(bool allow);
    void Select(std::shared_ptr<GameEntity> entity);

    PropertyGridSelectionInputReceiver gridReceiver;
    std::shared_ptr<GameEntity> targetPropertyEntity;
};

}  // namespace Velmora
