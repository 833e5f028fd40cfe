#pragma once

namespace Velmora {

// The robot's step "open market", as for a player who had the market when it still opened earlier.
void AddMarketStep();

}  // namespace Velmora
