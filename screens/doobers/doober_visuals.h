#pragma once

#include "engine/maths/vector.h"
#include "engine/scene/component.h"
#include "engine/ui/sprites.h"

namespace Velmora {

class Button;
class Camera;
class IDooberDisplayable;
class Image;
class Label;

enum class DooberState { None, NotCollectable, Collectable, MaxCapacity };

// The look of a rent pickup.
class DooberVisual : public Component {
public:
    static constexpr float DISTANCE_SIZE_REF = 50;  // from the camera, where the scale is 1

    virtual void Init(Ref<IDooberDisplayable> property) {}
    virtual void SetState(DooberState state) = 0;
    Button& GetCollectButton() const { return *collectButton; }
    // Keeps the size on screen of a visual that stands in the world. One on the views' canvas doesn't need it.
    virtual void ResizeForCamera(const Camera& camera);

    static void Describe(Description& visual);

private:
    Ref<Button> collectButton;
};

// What players see. It pops up when there is rent, and has another picture when the lot is full.
class SimpleDooberVisual : public DooberVisual {
public:
    void SetState(DooberState state) override;

    static void Describe(Description& visual);

private:
    Sprite collectableSprite, maxCapacitySprite;
    Ref<Image> image;
    Ref<SceneObject> maxCapacityMark;
};

// For developers: always there, with the lot's figures.
class DetailedDooberVisual : public DooberVisual {
public:
    void Init(Ref<IDooberDisplayable> property) override { displayable = property; }
    void SetState(DooberState state) override;
    void ResizeForCamera(const Camera&) override {}

    void OnUpdate() override;
    static void Describe(Description& visual);

private:
    Ref<Image> backgroundImage;
    Ref<Label> currentCollectableRentText, maxCollectableRentText, percentageRentCapFilledText,
        rentGenerationRateText;
    Ref<IDooberDisplayable> displayable;
};

}  // namespace Velmora
