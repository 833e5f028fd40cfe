#pragma once

#include "engine/device/outside_services.h"

namespace Velmora {

// Where a loaded scene has one, the attribution service starts with its values in place of the defaults.
class AttributionSettings : public Component {
public:
    static AttributionConfig CurrentConfig();
    static void Describe(Description& settings);

private:
    AttributionConfig config;
};

}  // namespace Velmora
