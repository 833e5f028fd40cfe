/*
 * Gathers the texts by which a label may be called: first those of the translator, if one is set,
 * then the text on show.
 */
#include "engine/robot/label_readings.h"

#include "engine/ui/label.h"

namespace Velmora {

namespace {

LabelTranslator translator;

}  // namespace

std::vector<std::string> ReadingsOf(const Label& label) {
    std::vector<std::string> readings = translator ? translator(label) : std::vector<std::string>();
    readings.push_back(label.ShownText());
    return readings;
}

void SetLabelTranslator(LabelTranslator translate) {
    translator = std::move(translate);
}

}  // namespace Velmora
