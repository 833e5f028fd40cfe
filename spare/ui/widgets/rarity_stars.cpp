/*
 * Enables stars from the front of the list: tier 3 enables indices 0 to 2. Tier 0 or less disables
 * all of them, and a tier above their number enables all.
 */
#include "spare/ui/widgets/rarity_stars.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"

namespace Velmora {

void RarityStars::Refresh(int tier) {
    for (int index = 0; const Ref<Image>& star : tierStarsImages) star->SetEnabled(index++ < tier);
}

void RarityStars::Describe(Description& stars) {
    stars.Add<&RarityStars::tierStarsImages>();
}

}  // namespace Velmora
