/*
 * Makes the three text components known to the component system.
 */
#include "ui/text/localized_text.h"
#include "ui/text/subtitle.h"
#include "ui/text/text_warper.h"

namespace Velmora {

void RegisterUiTextComponents() {
    RegisterComponents<LocalizedText, Subtitle, TextWarper>();
}

}  // namespace Velmora
