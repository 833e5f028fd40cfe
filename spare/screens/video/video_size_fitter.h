#pragma once

#include "engine/ui/ui_element.h"

namespace Velmora {

// For recordings: makes a picture of 16:9 as large as the height of a wider screen, or the width of a narrower one.
// A stage needs none, since its camera fills any screen.
class VideoSizeFitter : public UiElement {
public:
    static constexpr float VIDEO_RATIO = 16.0f / 9;

    Ref<UiRect> videoContainer;

    void OnStart() override { OnResized(); }
    void OnResized() override;

    static void Describe(Description& fitter);
};

}  // namespace Velmora
