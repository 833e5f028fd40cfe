#pragma once

#include <string>
#include <vector>

#include "engine/base/ref.h"

namespace Velmora {

class Label;

struct LabelFault {
    Ref<Label> label;
    std::string what;
};

// Measures the labels that are shown on the screen, without drawing them. It finds a text that leaves its box, its
// button or the screen, runs into a neighbour, breaks within a word, has shrunk too far, or shows a key.
std::vector<LabelFault> CheckLabels();

// The labels that it measures.
std::vector<Ref<Label>> ShownLabels();

}  // namespace Velmora
