#pragma once

#include <string>

#include "engine/ui/pointer_events.h"

namespace Velmora {

// Stands on a control. A tap while it is switched off says why.
class GreyReason : public Component, public ClickHandler {
public:
    void OnClick(PointerEvent& event) override;
    static void Describe(Description& reason);

private:
    std::string key;  // of the text
};

}  // namespace Velmora
