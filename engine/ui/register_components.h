#pragma once

namespace Velmora {

void RegisterEngineUiComponents();

}  // namespace Velmora
