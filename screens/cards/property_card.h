#pragma once

#include "screens/cards/game_menu_card.h"

namespace Velmora {

class PropertyModule;
class WorldProperty;
struct GetUniqueIdLocationResponse;
struct GetWorldPropertyInstanceResponse;

// The card of a lot, a station or a public service. Its template is "Cards/PropertyCard".
class PropertyCard : public GameMenuCard {
public:
    static constexpr std::string_view RAILROAD_DEFAULT_ID = "Common_Property_Railroads";

    void ConfigureCard() override;

private:
    void OnInitialize() override;
    CardVisualState EvaluateUnlockVisualState(CardVisualState proposed) override;
    void LoadVisual();
    void LoadFigures(bool showsGain);

    void OnPropertyFound(const GetWorldPropertyInstanceResponse& response);
    void OnLocatorClicked();
    void OnLocationFound(const GetUniqueIdLocationResponse& response);

    PropertyModule* propertyModule = nullptr;
    Ref<WorldProperty> propertyInstance;
    bool isSubscribed = false;
};

}  // namespace Velmora
