/*
 * Shows or hides a list by its canvas group: opacity and touches change together, so a hidden list
 * can't catch touches meant for another.
 */
#include "screens/build_menu/scrollable_menu_tab.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void ScrollableMenuTab::SetShown(bool isShown) {
    canvasGroup->interactable = canvasGroup->blocksTouches = isShown;
    canvasGroup->SetOpacity(isShown ? 1 : 0);
}

void ScrollableMenuTab::Describe(Description& tab) {
    using Self = ScrollableMenuTab;
    tab.Add<&Self::viewport, &Self::content, &Self::canvasGroup, &Self::scrollRect>();
}

}  // namespace Velmora
