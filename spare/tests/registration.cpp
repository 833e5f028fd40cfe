#include "spare/registration.h"

namespace Velmora {
namespace {

// The game registers only what its scenes can use.
const bool isRegistered = [] {
    RegisterSpareRoom();
    return true;
}();

}  // namespace
}  // namespace Velmora
