#pragma once

namespace Velmora {

// Tells advertisers, once for each device, that the player came back 1, 18 and 24 hours after the first start.
void CheckRetention();

}  // namespace Velmora
