/*
 * Turns the press, drag and lift of one finger into events with local places. OnPress keeps the
 * pointer event, OnUpdate polls it for movement, and OnRelease or disabling the component lets go
 * of it.
 */
#include "features/minigames/kit/board_finger.h"

#include "engine/ui/ui_rect.h"

namespace Velmora {

Vector2 BoardFinger::Place() const {
    Vector2 place = lastPlace;
    Object().GetRect()->ScreenToLocal(held->position, held->pressCamera, place);
    return place;
}

void BoardFinger::OnPress(PointerEvent& event) {
    if (held) return;
    held = event.Keep();
    lastPlace = Place();
    onPressed(lastPlace);
}

void BoardFinger::OnUpdate() {
    if (!held) return;
    const Vector2 place = Place();
    if (std::exchange(lastPlace, place) != place) onMoved(place);
}

void BoardFinger::OnRelease(PointerEvent& event) {
    if (held.get() != &event) return;
    // Reports a last move first, so that onLifted gives a place the listeners already know.
    OnUpdate();
    held.reset();
    onLifted(lastPlace);
}

}  // namespace Velmora
