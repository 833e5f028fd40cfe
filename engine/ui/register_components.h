#pragma once

namespace Velmora {

void RegisterUiComponents();

}  // namespace Velmora
