/*
 * Two kinds of UiVisualInstance, each with its own request to a provider; the card also overrides
 * its assignment index.
 */
#pragma once

#include "ui/visuals/ui_visual_instance.h"

namespace Velmora {

class BigCardVisualInstance : public UiVisualInstance {
    int AssignmentIndex() const override { return 1; }
    void AskProvider() override;
};

class NarrativeLogoVisualInstance : public UiVisualInstance {
    void AskProvider() override;
};

}  // namespace Velmora
