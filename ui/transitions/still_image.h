#pragma once

#include "engine/rendering/camera.h"
#include "engine/ui/image.h"

namespace Velmora {

class Template;

// What the main camera saw when this was shown, out of focus: the ground of celebrations and of loading screens.
// It is drawn once and small, so it costs no more than a picture. Where no camera shows the city it is clear.
class StillImage : public TextureImage {
public:
    // A canvas with its camera and a TextureImage, which the blurred picture is made with.
    std::shared_ptr<Template> lens;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

    static void Describe(Description& image);

protected:
    void Paint(CanvasBatch& batch, const Color& color) override;

private:
    void PutAway();

    Ref<Camera> eye;
    Ref<SceneObject> shownLens;
    EventToken drawing = 0;
    int timesDrawn = 0;
};

}  // namespace Velmora
