/*
 * Puts one need on one icon: a bar for how full it is, and one of two groups for whether the need
 * is consumed or provided. A refresh writes both groups and both texts whatever the usage, so an
 * icon can be handed another need later.
 */
#include "spare/screens/selection/need_icon_item.h"

#include "engine/scene/field_kinds.h"
#include "screens/selection/figure_texts.h"
#include "simulation/city/simulation_need.h"

namespace Velmora {

void NeedIconItem::Describe(Description& item) {
    using Self = NeedIconItem;
    IconItem::Describe(item);
    item.Add<&Self::needFillBar, &Self::consumeGroup, &Self::provideGroup, &Self::consumeText,
             &Self::provideText>();
}

void NeedIconItem::Refresh(const SimulationNeed& need) {
    consumeGroup->SetOpacity(need.NeedData().usage == NeedUsage::Consume ? 1 : 0);
    provideGroup->SetOpacity(need.NeedData().usage == NeedUsage::Provide ? 1 : 0);
    const auto now = static_cast<float>(need.NeedCurrentValue());
    const auto most = static_cast<float>(need.NeedTotalMaxValue());
    // A maximum of 0 gives an empty bar in place of a division by zero; 10 of 40 fills 0.25.
    needFillBar->SetFillAmount(most > 0 ? now / most : 0);
    consumeText->Localize({ToText(need.NeedCurrentValue()), ToText(need.NeedTotalMaxValue())});
    ShowFigure(*provideText, need.NeedTotalMaxValue());
}

}  // namespace Velmora
