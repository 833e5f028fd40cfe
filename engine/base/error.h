#pragma once

#include <stdexcept>
#include <string>

namespace Velmora {

// Root of everything that our own code throws. The engine catches errors around each hook, callback and
// listener, logs them with their context and goes on, so throwing is the way to report a broken invariant.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct ArgumentError : Error {
    using Error::Error;
};
struct IndexError : Error {
    using Error::Error;
};
struct KeyError : Error {
    using Error::Error;
};
struct CastError : Error {
    using Error::Error;
};
// Called at a moment when it makes no sense.
struct StateError : Error {
    using Error::Error;
};
// A handle to something absent or destroyed was used.
struct MissingTargetError : Error {
    using Error::Error;
};

}  // namespace Velmora
