#pragma once

#include <string_view>

namespace Velmora {

// An error or an exception in the log fails the running test, unless the test names a part of its text here.
// The test also fails when no entry of any severity contains the text.
void ExpectLog(std::string_view text);

// For tests that feed random damage to the code, whose errors can't be named beforehand.
void AllowAnyErrorInLog();

}  // namespace Velmora
