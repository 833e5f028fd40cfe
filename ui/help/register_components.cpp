/*
 * Registers the concrete help components; PagedPanel and Page are abstract.
 */
#include "ui/help/help_popups.h"

namespace Velmora {

void RegisterUiHelpComponents() {
    RegisterComponents<BasicHelpPopup, PageContainer, HelpPage>();
}

}  // namespace Velmora
