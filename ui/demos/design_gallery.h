#pragma once

#include "engine/scene/scene_object.h"

namespace Velmora {

// Leafs through the pages of the scene "Design", which show the frames and widgets of docs/screens.md.
class DesignGallery : public Component {
public:
    void Next() { Show(page + 1); }
    void Previous() { Show(page - 1); }

    void OnCreated() override { Show(0); }
    static void Describe(Description& gallery);

private:
    void Show(int number);

    Ref<SceneObject> pages;
    int page = 0;
};

}  // namespace Velmora
