#pragma once

#include "engine/ui/image.h"

namespace Velmora {

class Template;

// A window into a small world of its own, for figures and models within the interface. The template holds
// what there is to see and the camera that sees it; it lives while this can be seen, far away from everything
// else. Give the camera a clear colour without opacity to have the interface behind the figure.
class StageImage : public TextureImage {
public:
    std::shared_ptr<Template> stage;

    const Ref<SceneObject>& Stage() const { return shown; }  // empty while hidden

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

    static void Describe(Description& image);

private:
    Ref<SceneObject> shown;
};

}  // namespace Velmora
