#pragma once

#include "engine/animation/tween.h"
#include "ui/views/base_view.h"

namespace Velmora {

class CanvasGroup;
class StillyardCanvas;
class Template;
struct StillyardSettings;

// Fades the city out, and puts the wheel's scene with its own camera in its place.
class StillyardView final : public BaseCommunicatorView {
public:
    void TransitionIn() override;
    void TransitionOut(ViewActionComplete onOutComplete) override;
    void OnAndroidBackButtonPressed(bool isTutorialRunning) override;
    void OnDestroyed() override;
    static void Describe(Description& view);

private:
    void SetupCommunicatorCallback() override;
    void Fade(float from, float to, std::function<void()> then);
    void OpenScene();
    void CloseScene();

    std::shared_ptr<Template> mainBlueprint;
    std::shared_ptr<const StillyardSettings> settings;
    Ref<CanvasGroup> background;

    Ref<SceneObject> instance;
    Ref<StillyardCanvas> stillyardCanvas;
    Tween fade;
};

}  // namespace Velmora
