#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Velmora {

class Label;

// What a script may call a label's text: the text as it is shown, and whatever the translator makes of it.
std::vector<std::string> ReadingsOf(const Label& label);

// For a game that speaks another language than the script. It holds for the whole process.
using LabelTranslator = std::function<std::vector<std::string>(const Label&)>;
void SetLabelTranslator(LabelTranslator translate);

}  // namespace Velmora
