/*
 * Writes the raw id of the card's entity on a label at initialization, and any other id when
 * VisualizationWithId is called directly.
 */
#include "spare/screens/cards/placeholder_cards.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/label.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void PlaceholderCard::OnInitialize() {
    VisualizationWithId(cardEntity->ContentId());
}

void PlaceholderCard::VisualizationWithId(const UniqueId& id) {
    label->SetText(id.RawValue());
}

void PlaceholderCard::Describe(Description& card) {
    card.Add<&PlaceholderCard::label>();
}

}  // namespace Velmora
