/*
 * Registers the component types of the currency screens through a single call, which has to name
 * each of them.
 */
#include "engine/scene/component_type.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/currency/currency_widget.h"
#include "screens/currency/get_more_currency_widget.h"

namespace Velmora {

void RegisterScreensCurrencyComponents() {
    RegisterComponents<CurrencyHudWidget, CurrencyPurse, CurrencyWidget, GetMoreCurrencyWidget>();
}

}  // namespace Velmora
