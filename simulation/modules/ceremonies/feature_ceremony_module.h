#pragma once

#include "schema/database/feature_ceremony.h"
#include "simulation/entities/module.h"

namespace Velmora {

// Whether the unlocking of a feature or a player token is celebrated.
class FeatureCeremonyModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(ceremony); }

    bool ShowCeremonyOnUnlock() const { return ceremony->showCeremonyOnUnlock; }

private:
    TableRow<FeatureCeremony> ceremony;
};

}  // namespace Velmora
