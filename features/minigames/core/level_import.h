#pragma once

#include <string>
#include <string_view>

#include "features/minigames/core/minigame_interfaces.h"

// The cells of an imported row of levels. Each function logs what it can't read and leaves the value alone.
namespace Velmora {

// The name holds the difficulty: "Lab_Hard_3".
bool TryParseDifficulty(const std::string& levelName, Difficulties& difficulty);
bool TryParseLevelNumber(const std::string& text, std::string_view name, int& value);

}  // namespace Velmora
