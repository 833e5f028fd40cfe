#pragma once

#include <functional>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/animation/tween.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "engine/ui/sprites.h"

namespace Velmora {

class FlyingPropVisual;
class LocalizedText;
class SpriteLibraryInstance;
class UiRect;

struct FlyingPropAnimationSetup {
    static void Describe(Description& setup);

    float maxDuration = 4;
    float endingScale = 0.5f;
    float reachedTargetDelay = 0.3f;  // from the arrival to the callback
    Vector2 startOffset{0, 100};
};

// The counter of one currency on a screen.
struct FlyingPropAnimationDestination {
    static void Describe(Description& destination);

    void Initialize(std::uint64_t amount) const;
    void SetActive(bool active) const;

    UniqueId uniqueId;
    Ref<UiRect> rectTransform;
    Ref<LocalizedText> optionalLabel;
    UniqueId optionalResourceId;  // whose picture flies, in place of the currency's
    Sprite optionalImageSource;
};

// A screen's own flying reward: one prop, used again and again. The template Flights/Panel brings both classes.
class FlyingPropAnimationController : public Component {
public:
    // With one, places are measured in it instead of in the canvas of the views.
    Ref<UiRect> rawAnchoredPositionCanvas;

    void RegisterDestination(
        const FlyingPropAnimationDestination& destination);  // without a rectangle: forgets
    void InitializeAnimation(const FlyingPropAnimationSetup& newSetup) { setup = newSetup; }
    void InitializeCurrency(const UniqueId& currency, std::uint64_t amount);

    // Replaces a flight under way, and its callback. Without a destination nothing flies, but it calls back.
    void ExecuteAnimation(const UiRect& source, const UniqueId& currency, std::uint64_t amount,
                          std::function<void()> onFinished);

    void OnCreated() override;
    static void Describe(Description& controller);

private:
    Sprite PictureFor(const FlyingPropAnimationDestination& destination) const;
    Vector2 PlaceOf(const UiRect& rect) const;
    void FinishAfterDelay();

    Ref<SceneObject> canvasParent;
    Ref<FlyingPropVisual> flyingPropVisual;
    Ref<LocalizedText> flyingPropVisualLabel;
    FlyingPropAnimationSetup setup;

    OrderedMap<UniqueId, FlyingPropAnimationDestination> destinations;
    Ref<SpriteLibraryInstance> spriteLibrary;
    std::function<void()> onAnimationFinished;
};

class FlyingPropAnimationPanel : public Component {
public:
    FlyingPropAnimationController& Controller() const { return *flyingController; }
    void InitializeAnimation(const FlyingPropAnimationSetup& setup) {
        flyingController->InitializeAnimation(setup);
    }
    void InitializeCurrency(const UniqueId& currency, std::uint64_t amount) {
        flyingController->InitializeCurrency(currency, amount);
    }
    void ExecuteAnimation(const UiRect& source, const UniqueId& currency, std::uint64_t amount,
                          std::function<void()> onFinished) {
        flyingController->ExecuteAnimation(source, currency, amount, std::move(onFinished));
    }

    void OnCreated() override;
    static void Describe(Description& panel);

private:
    std::vector<FlyingPropAnimationDestination> availableDestinations;
    Ref<FlyingPropAnimationController> flyingController;
};

}  // namespace Velmora
