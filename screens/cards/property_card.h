#pragma once

#include "screens/cards/game_menu_card.h"

namespace Velmora {

class WorldProperty;
struct GetUniqueIdLocationResponse;
struct GetWorldPropertyInstanceResponse;

// The card of a lot, a station or a public service. Its template is "Cards/PropertyCard".
class PropertyCard : public GameMenuCard {
public:
    static constexpr std::string_view RAILROAD_DEFAULT_ID = "Common_Property_Railroads";

private:
    void OnInitialize() override;
    void OnPropertyFound(const GetWorldPropertyInstanceResponse& response);
    void OnLocatorClicked();
    void OnLocationFound(const GetUniqueIdLocationResponse& response);

    Ref<WorldProperty> propertyInstance;
    bool isSubscribed = false;
};

}  // namespace Velmora
