#pragma once

#include "engine/ui/image.h"

namespace Velmora {

// A black image over the whole screen that fades in below the topmost dialog or overlay view.
class GreyoutLayer : public Component {
public:
    static constexpr float FADE_RATE = 2.4f;  // opacity a second
    static constexpr float DEFAULT_ALPHA = 0.5f;

    // The object needs a UiRect. The greyout begins switched off.
    static GreyoutLayer& AddTo(SceneObject& object);

    void SetAlpha(float value);
    void ShowBelow(SceneObject& view);
    void FadeOut();
    void DisableGreyout();  // at once

    void OnUpdate() override;

private:
    Ref<Image> image;
    float alpha = DEFAULT_ALPHA;
    float target = 0;
};

}  // namespace Velmora
