#pragma once

#include "engine/scene/component.h"
#include "engine/ui/image.h"

namespace Velmora {

// Lets the loading screen of a mini-game tell on the way back how the game went.
class MinigameResultLook : public Component {
public:
    void Show(bool isWon);

    static void Describe(Description& look);

private:
    struct Result {
        Sprite mood;
        Color ribbon;
        std::string tips;  // the beginning of their keys

        static void Describe(Description& result);
    };

    Ref<Image> mood, ribbon;
    Result won, lost;
};

}  // namespace Velmora
