#pragma once

namespace Velmora {

// The robot's step "show: VIEW", for views that few players or none get to see. It opens the view with sample data,
// about the entity "of" where it needs one. "hide: VIEW" removes it again.
void AddShowStep();

}  // namespace Velmora
