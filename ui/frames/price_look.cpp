/*
 * Keeps a button grey while canPay says no or its control is switched off, asking again on every
 * update.
 */
#include "ui/frames/price_look.h"

#include "engine/ui/control.h"

namespace Velmora {

void PriceLook::Follow(SceneObject& button, std::function<bool()> canPay) {
    PriceLook& look = button.GetOrAdd<PriceLook>();
    look.canPay = std::move(canPay);
    // Sets the look at once, without waiting for the next update.
    look.OnUpdate();
}

void PriceLook::OnUpdate() {
    if (canPay) Object().GetRect()->SetGrey(!canPay() || !Object().Get<Control>()->Interactable());
}

}  // namespace Velmora
