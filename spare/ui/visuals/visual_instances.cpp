/*
 * Both classes ask through AskForVisual and pass themselves; the message type alone decides which
 * visual is meant.
 */
#include "spare/ui/visuals/visual_instances.h"

#include "ui/visuals/visual_providers.h"

namespace Velmora {

void BigCardVisualInstance::AskProvider() {
    AskForVisual<CardVisualResourceInstanceHasChanged>(*this);
}
void NarrativeLogoVisualInstance::AskProvider() {
    AskForVisual<NarrativeResourceInstanceHasChanged>(*this);
}

}  // namespace Velmora
