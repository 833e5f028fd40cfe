#pragma once

#include "messages/ceremonies.h"
#include "messages/view_data.h"
#include "screens/ceremonies/ceremony_communication.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;

// What opens in place of a view that has no template yet, so that the game goes on. This folder goes when the
// registrar names no stand-in any more.

// Shows nothing and takes any data.
class StandInView : public BaseCommunicatorView {
public:
    bool CanReactToAndroidBackButton() const override { return false; }
};

// Ends its ceremony at once.
class CeremonyStandInView : public StandInView {
public:
    void TransitionIn() override;

private:
    CeremonyCommunicationComponent link;
};

}  // namespace Velmora
