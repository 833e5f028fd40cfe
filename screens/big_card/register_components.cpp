/*
 * Registers the component types of the big card in one place, from the view and its buttons down
 * to the stat panels and their rows.
 */
#include "screens/big_card/big_card_header.h"
#include "screens/big_card/big_card_view.h"
#include "screens/big_card/button_controller.h"

namespace Velmora {

void RegisterScreensBigCardComponents() {
    RegisterComponents<BigCardHeader, BigCardView, ButtonController, ButtonFormatter>();
    RegisterComponents<BusinessStatsComponent, DecorationStatsComponent, IconStatComponent, NeedStatComponent,
                       PropertyStatsComponent, ResidentialStatsComponent, StatComponent, UpgradeTag>();
}

}  // namespace Velmora
