#pragma once

#include "core/ids/unique_id.h"
#include "engine/animation/tween.h"
#include "engine/scene/component.h"

namespace Velmora {

class CanvasGroup;
class Condition;
class FeatureUnlockAssetLibraryInstance;
class Image;
class LocalizedText;

// One of the pages over the globe, of which one shows at a time.
class WorldMapPanel : public Component {
public:
    std::function<void()> onBack;  // its close button, and the back key

    virtual void Show();
    virtual void Hide();
    void FadeIn();
    bool IsVisible() const { return Object().IsActiveSelf(); }

    static void Describe(Description& panel);

private:
    Ref<CanvasGroup> canvasGroup;
    float fadeInDuration = 0.3f;
    Tween fade;
};

// What the panels say and show of a city.
namespace CityPresentation {

std::string NameKey(const UniqueId& city);
void ShowLogo(Image& image, const FeatureUnlockAssetLibraryInstance& logos, const UniqueId& city);
// Fills in the level that a condition asks for, the name of a city, and that of the city that has to grow.
void ShowCondition(LocalizedText& text, const Condition& condition, const UniqueId& city);

}  // namespace CityPresentation

}  // namespace Velmora
