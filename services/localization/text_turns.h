#pragma once

#include <string>
#include <vector>

namespace Velmora {

// A joke wears off when it comes twice in a row. Texts that are chosen here take turns: each comes back only after the
// others of its list, also after a restart.
namespace TextTurns {

// Puts those first that wait longest for their turn. Those that never had one come before them, in their order.
void Sort(std::vector<std::string>& keys);
void Note(const std::string& key);  // it has its turn now

std::string Next(std::vector<std::string> keys);  // the list must hold one

}  // namespace TextTurns

}  // namespace Velmora
