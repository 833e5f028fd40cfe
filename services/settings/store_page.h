#pragma once

namespace Velmora::PlatformUtils {

// The game's own, in the store of its platform.
void OpenStorePage();

}  // namespace Velmora::PlatformUtils
