#pragma once

#include "content/compiler/kinds.h"

namespace Velmora::Authoring {

// A step of a tutorial is written in one line, what it does and then what ends it:
// "ShowTutorialArrow BuildButton Top until Tap BuildButton", "WaitForDelay 1.5". The words are the step's
// kind, its target and its value ("-" for none), a number, and "in STATE" if it plays in one state of the
// interface only. The field "step" takes the first part, "until" the second, which becomes a "when".
void ExpandStep(Row& row);

}  // namespace Velmora::Authoring
