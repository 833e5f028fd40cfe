#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Makes the Button on its object cancel the running tutorial.
class OnDemandTutorialCanceller : public Component {
public:
    void OnCreated() override;

private:
    void Cancel();
};

}  // namespace Velmora
