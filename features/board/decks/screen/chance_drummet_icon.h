#pragma once

#include "ui/visuals/ui_visual_instance.h"
#include "ui/visuals/visual_providers.h"

namespace Velmora {

// The picture of a card of the decks, by the name that the tables give it.

struct ChanceDrummetIconResourceInstanceHasChanged : SceneObjectResourcesHaveChanged {};
class ChanceDrummetIconResourceProvider
    : public BlueprintFolderProvider<ChanceDrummetIconResourceInstanceHasChanged> {
public:
    ChanceDrummetIconResourceProvider()
        : FolderResourceProvider({{"ChanceDrummetIcon", "DefaultChanceDrummetIcon"}}) {}
};
struct ChanceDrummetIconResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<ChanceDrummetIconResourceProvider> {};

class ChanceDrummetIconInstance final : public UiVisualInstance {
    void AskProvider() override { AskForVisual<ChanceDrummetIconResourceInstanceHasUpdated>(*this); }
};

}  // namespace Velmora
