#pragma once

#include "simulation/modules/access/content_access_module.h"

namespace Velmora {

// Whether a mission is on offer yet.
class AvailabilityModule final : public ContentAccessModule {
public:
    AvailabilityModule() : ContentAccessModule(Tags::ContentAvailable) {}
};

}  // namespace Velmora
