/*
 * Lists the described fields of two widgets and keeps a tab's text in step with its kind of
 * entity.
 */
#include "spare/ui/widgets/entity_type_widgets.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void EntityTypeLabelItem::Describe(Description& item) {
    using Self = EntityTypeLabelItem;
    item.Add<&Self::entityType, &Self::canvasGroup>();
}

void BuildTabButton::SetCategory(GameEntityTypes cardType) {
    // The field is public, but setting it directly leaves the old text on the label.
    type = cardType;
    buildTabText->SetText(ToString(type));
}

void BuildTabButton::Describe(Description& tab) {
    using Self = BuildTabButton;
    tab.Add<&Self::buildTabText, &Self::type>();
}

}  // namespace Velmora
