#pragma once

#include "engine/ui/canvas_group.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

class SimulationNeed;

// A need as BuildingSelectionNeedIcon shows it, without its name, for places with less room.
class NeedIconItem : public IconItem {
public:
    void Refresh(const SimulationNeed& need);
    static void Describe(Description& item);

private:
    Ref<Image> needFillBar;
    Ref<CanvasGroup> consumeGroup, provideGroup;
    Ref<LocalizedText> consumeText, provideText;
};

}  // namespace Velmora
