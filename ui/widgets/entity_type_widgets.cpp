/*
 * Names the fields of two widgets for their descriptions, and gives a build tab its category: the
 * type is stored and its name becomes the tab's text.
 */
#include "ui/widgets/entity_type_widgets.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void EntityTypeLabelItem::Describe(Description& item) {
    item.Add("entityType", &EntityTypeLabelItem::entityType);
    item.Add("canvasGroup", &EntityTypeLabelItem::canvasGroup);
}

void BuildTabButton::SetCategory(GameEntityTypes cardType) {
    type = cardType;
    buildTabText->SetText(ToString(type));
}

void BuildTabButton::Describe(Description& tab) {
    tab.Add("buildTabText", &BuildTabButton::buildTabText);
    tab.Add("type", &BuildTabButton::type);
}

}  // namespace Velmora
