#include "ui/text/localized_image.h"
#include "ui/text/localized_text.h"
#include "ui/text/subtitle.h"
#include "ui/text/text_effects.h"

namespace Velmora {

void RegisterUiTextComponents() {
    RegisterComponents<LocalizedText, LocalizedImage, Subtitle, TextRevealAnimationComponent, TextWarper,
                       HyperlinkOpener>();
}

}  // namespace Velmora
