#include "engine/ui/register_components.h"

#include "engine/scene/component_type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_groups.h"

namespace Velmora {

void RegisterUiComponents() {
    RegisterComponents<UiRect, Canvas, CanvasGroup, Image, TextureImage, Label>();
    RegisterComponents<RowLayout, ColumnLayout, GridLayout, SizeFitter, LayoutElement>();
}

}  // namespace Velmora
