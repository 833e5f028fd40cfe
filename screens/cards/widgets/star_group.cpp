/*
 * Shows a tier through its children's active flags, so tier 3 activates children 0 to 2; ShowTier
 * also re-enables the images that HideAllStars turned off.
 */
#include "screens/cards/widgets/star_group.h"

#include "engine/ui/image.h"

namespace Velmora {

void StarGroup::ShowTier(int tier) {
    for (int i = 0; i < Object().ChildCount(); ++i) {
        ShowStar(i);
        Object().Child(i).SetActive(i < tier);
    }
}

void StarGroup::HideAllStars() {
    for (const auto& star : Object().Children()) star->Get<Image>()->SetEnabled(false);
}

void StarGroup::ShowStar(int index) {
    Object().Child(index).Get<Image>()->SetEnabled(true);
}

}  // namespace Velmora
