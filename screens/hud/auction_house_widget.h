/*
 * A component that holds one button and sends a message when it is clicked.
 */
#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class Button;

class AuctionHouseWidget : public Component {
public:
    void OnCreated() override;
    static void Describe(Description& widget);

private:
    Ref<Button> openButton;
};

}  // namespace Velmora
