#pragma once

#include "engine/scene/component.h"

namespace Velmora {

class CardUpgradeCeremonyData;

// Celebrates an upgrade on the card or the panel where it was bought. It stands on the card's own object.
class UpgradeCeremonyCardManager : public Component {
public:
    virtual void InitializeCommunicationComponent() {}  // fetches the ceremony that the queue has started
    virtual void SkipCeremony() {}

    // Without the queue. A manager that returns true broadcasts UpgradeCardCeremonyEnd when it is done, and
    // deactivates the ceremony blocker.
    virtual bool StartCeremony(const CardUpgradeCeremonyData& data) { return false; }
    virtual void OnDeallocate() {}  // its card goes back to the pool
};

}  // namespace Velmora
