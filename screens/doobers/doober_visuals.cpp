/*
 * Draws a rent pickup in two ways, both driven by SetState. The simple visual hides itself unless
 * there is rent to collect, and pops up with a picture for the state. The detailed one stays
 * visible, takes its colour from the state and reads its figures from the displayable given to
 * Init on each update.
 */
#include "screens/doobers/doober_visuals.h"

#include "engine/animation/object_tweens.h"
#include "engine/base/format.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "simulation/city/doober_displayable.h"

namespace Velmora {

namespace {

constexpr Color UNCOLLECTABLE_COLOR{1, 0, 0, 1}, COLLECTABLE_COLOR{1, 1, 1, 1},
    MAX_CAPACITY_COLOR{0, 1, 0, 1};

}  // namespace

void DooberVisual::Describe(Description& visual) {
    visual.Add<&DooberVisual::collectButton>();
}

void DooberVisual::ResizeForCamera(const Camera& camera) {
    const float distance = glm::distance(camera.GetTransform().Position(), GetTransform().Position());
    // The scale grows with the distance, which cancels the shrinking by perspective: at 100 from
    // the camera it is 2, at 25 it is 0.5.
    GetTransform().SetLocalScale(Vector3(distance / DISTANCE_SIZE_REF));
}

void SimpleDooberVisual::Describe(Description& visual) {
    using Self = SimpleDooberVisual;
    DooberVisual::Describe(visual);
    visual.Add<&Self::collectableSprite, &Self::maxCapacitySprite, &Self::image, &Self::maxCapacityMark>();
}

void SimpleDooberVisual::SetState(DooberState state) {
    const bool isFull = state == DooberState::MaxCapacity;
    Object().SetActive(isFull || state == DooberState::Collectable);
    // A hidden pickup needs no picture and no animation.
    if (!Object().IsActiveSelf()) return;
    image->SetSprite(isFull ? maxCapacitySprite : collectableSprite);
    maxCapacityMark->SetActive(isFull);
    // Starting small on each call makes the pop visible again. OutBack overshoots the full size a
    // little before it settles.
    GetTransform().SetLocalScale(Vector3(0.4f));
    ScaleTo(Object(), Vector3(1), 0.3f).SetEase(Ease::OutBack);
}

void DetailedDooberVisual::Describe(Description& visual) {
    using Self = DetailedDooberVisual;
    DooberVisual::Describe(visual);
    visual.Add<&Self::backgroundImage, &Self::currentCollectableRentText, &Self::maxCollectableRentText,
               &Self::percentageRentCapFilledText, &Self::rentGenerationRateText>();
}

void DetailedDooberVisual::SetState(DooberState state) {
    backgroundImage->SetColor(state == DooberState::MaxCapacity   ? MAX_CAPACITY_COLOR
                              : state == DooberState::Collectable ? COLLECTABLE_COLOR
                                                                  : UNCOLLECTABLE_COLOR);
}

void DetailedDooberVisual::OnUpdate() {
    // Until Init has supplied a displayable there are no figures to show.
    if (!displayable) return;
    // Read once per update, so that the amounts and the percentage below agree.
    const std::uint64_t rent = displayable->RentCurrentlyCollectable(),
                        most = displayable->MaxRentCollectable();
    currentCollectableRentText->SetText(Format("Current Rent: ${0}", rent));
    maxCollectableRentText->SetText(Format("Max Rent: ${0}", most));
    // Whole-number division rounds down: 199 of 200 gives 99%, and 100% appears only when full. A
    // maximum of 0 shows 0% instead of dividing by zero.
    percentageRentCapFilledText->SetText(Format("Filled: {0}%", most == 0 ? 0 : rent * 100 / most));
    // The cast drops any fraction of the rate.
    rentGenerationRateText->SetText(
        Format("Gen Rate: ${0} / hr", static_cast<std::int64_t>(displayable->RentGenerationRate())));
}

}  // namespace Velmora
