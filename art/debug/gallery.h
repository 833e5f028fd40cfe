#pragma once

#include "engine/scene/scene_object.h"

namespace Velmora {

class Label;

// The pages of the scene "Gallery". Each child of a page gets a frame with its name below.
class Gallery : public Component {
public:
    Ref<SceneObject> pages;  // one child a page
    Ref<Label> title;
    Ref<SceneObject> icons;  // gets one child for each icon
    Ref<Label> typed;        // shows its letters one after the other
    Ref<Label> bent;         // stands on a bow

    void Next() { Show(page + 1); }
    void Previous() { Show(page - 1); }
    void Show(int number);
    int Page() const { return page; }

    void OnCreated() override;
    void OnUpdate() override;

    static void Describe(Description& gallery);

private:
    void AddIcons();
    static void Frame(SceneObject& card);

    int page = 0;
};

}  // namespace Velmora
