#include "ui/text/localized_text.h"
#include "ui/text/subtitle.h"
#include "ui/text/text_effects.h"

namespace Velmora {

void RegisterUiTextComponents() {
    RegisterComponents<LocalizedText, Subtitle, TextRevealAnimationComponent, TextWarper, HyperlinkOpener>();
}

}  // namespace Velmora
