#pragma once

#include <memory>
#include <string>

#include "engine/graphics/texture.h"

namespace Velmora {

// Packs small pictures into large textures, so that what shows many of them is drawn at once. Each takes the tightest
// gap that is left on any page; when there is none, a new page begins. Pages take no memory before a picture is pasted.
class Atlas {
public:
    explicit Atlas(std::string name, int pageSize = 1024) : name(std::move(name)), pageSize(pageSize) {}

    // Throws when the picture is larger than a page.
    Sprite Add(const Bitmap& picture);
    // A clear place, for a picture that is pasted later.
    Sprite Reserve(const Vector2Int& size);

private:
    struct Space {
        std::shared_ptr<Texture> page;
        Vector2Int position, size;
    };

    std::string name;
    int pageSize;
    std::vector<Space> spaces;
};

}  // namespace Velmora
