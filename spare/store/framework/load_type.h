#pragma once

namespace Velmora {

// Whether a component of the database or of the saves is given a file, or fetches its data itself.
enum class LoadType { JSON, Service };

}  // namespace Velmora
