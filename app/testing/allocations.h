#pragma once

#include <cstddef>

namespace Velmora {

// How often the calling thread has asked for heap memory. Only differences count.
std::size_t AllocationCount();

}  // namespace Velmora
