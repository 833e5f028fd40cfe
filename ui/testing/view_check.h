#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Velmora {

struct ViewRegistrar;

// Looks at every registered view without opening it, and returns one line for each mistake: a missing or broken
// template, a missing link, a text key without a text, a timeline without a signal that the view waits for.
// Text keys are the authored texts of fields that are called "key" or end in "Key".
std::vector<std::string> CheckViews(const ViewRegistrar& registrar,
                                    const std::function<bool(const std::string& key)>& hasText);

}  // namespace Velmora
