#pragma once

#include <string>

namespace Velmora {

struct BackendError;

// For the log: the code, the message, and a line for each detail.
std::string GenerateErrorReport(const BackendError& error);

}  // namespace Velmora
