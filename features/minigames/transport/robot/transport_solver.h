#pragma once

#include <optional>

#include "features/minigames/transport/transport_board.h"

namespace Velmora {

struct TransportMove {
    char vehicle;
    int place;
};

// The fewest moves that get the player's car out; nothing when there is no way.
std::optional<std::vector<TransportMove>> SolveTransport(const std::string& map);

}  // namespace Velmora
