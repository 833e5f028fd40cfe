#pragma once

#include "engine/graphics/color.h"
#include "engine/scene/component.h"

namespace Velmora {

class Image;

// Lets the loading screen of a mini-game tell on the way back how the game went.
class MinigameResultLook : public Component {
public:
    void Show(bool isWon);

    static void Describe(Description& look);

private:
    struct Result {
        Ref<SceneObject> picture;
        Color ribbon;
        std::string tips;  // the beginning of their keys

        static void Describe(Description& result);
    };

    Ref<SceneObject> usual;  // the picture that the result's takes the place of
    Ref<Image> ribbon;
    Result won, lost;
};

}  // namespace Velmora
