/*
 * Passes the interface's component types to RegisterComponents in three template lists: what
 * draws, what is touched or clips, and what lays out. LeavesDragsBelow has no include of its own
 * here; it arrives with scroll_view.h, which includes pointer_events.h.
 */
#include "engine/ui/register_components.h"

#include "engine/scene/component_type.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/mask.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/stage_image.h"
#include "engine/ui/unclipped.h"

namespace Velmora {

void RegisterEngineUiComponents() {
    RegisterComponents<UiRect, Canvas, CanvasGroup, Image, TextureImage, StageImage, Label>();
    RegisterComponents<Button, ToggleButton, ToggleGroup, Slider, ScrollView, InputField, Mask, Unclipped,
                       LeavesDragsBelow>();
    RegisterComponents<RowLayout, ColumnLayout, GridLayout, SizeFitter, LayoutElement>();
}

}  // namespace Velmora
