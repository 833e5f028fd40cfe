#pragma once

#include "engine/scene/field_kinds.h"
#include "engine/scene/scene_object.h"
#include "messages/input_blocking.h"

namespace Velmora {

// Moves and widens the window that a tutorial opens for its object.
class InputBlockerData : public Component {
public:
    Vector3 offset{0, 0, 0};
    Vector2 size{0, 0};

    static CreateInputWindowRequest WindowOn(SceneObject& object) {
        const Ref<InputBlockerData> data = object.Get<InputBlockerData>();
        if (!data) return {.transform = &object};
        return {.transform = &object, .offset = data->offset, .size = data->size};
    }
    static void Describe(Description& data) {
        using Self = InputBlockerData;
        data.Add<&Self::offset, &Self::size>();
    }
};

}  // namespace Velmora
