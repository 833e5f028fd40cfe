/*
 * Cuts what children draw by a picture's shape: Draw puts the shape into the batch as a mask, and
 * EndDraw takes it off.
 */
#include "engine/ui/mask.h"

#include "engine/ui/field_kinds.h"
#include "engine/ui/graphic.h"

namespace Velmora {

void Mask::SetByPicture(bool value) {
    if (byPicture == value) return;
    byPicture = value;
    Redraw();
}

void Mask::Draw(CanvasBatch& batch) {
    if (!byPicture) return;
    batch.BeginMask();
    // Without a picture the mask stays empty.
    if (const Ref<Graphic> shape = Object().Get<Graphic>()) shape->Draw(batch);
    batch.EndMask();
}

void Mask::EndDraw(CanvasBatch& batch) {
    if (byPicture) batch.PopMask();
}

void Mask::Describe(Description& mask) {
    mask.Add("byPicture", &Mask::ByPicture, &Mask::SetByPicture);
}

}  // namespace Velmora
