#pragma once

namespace Velmora {

// For a step that changes the records of several services, such as a purchase with all that follows from it. They hear of
// it one after the other, within a few frames; then all save together, without waiting for the next regular save.
void SaveSoon();

}  // namespace Velmora
