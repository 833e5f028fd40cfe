#pragma once

#include <memory>
#include <string>

#include "engine/graphics/texture.h"

namespace Velmora {

// Packs small pictures into large textures, so that what shows many of them is drawn at once. A full page is
// followed by a new one.
class Atlas {
public:
    explicit Atlas(std::string name, int pageSize = 1024) : name(std::move(name)), pageSize(pageSize) {}

    // Throws when the picture is larger than a page.
    Sprite Add(const Bitmap& picture);
    // A clear place, for a picture that is pasted later.
    Sprite Reserve(const Vector2Int& size);

private:
    std::string name;
    int pageSize;
    std::shared_ptr<Texture> page;
    int x = 0, y = 0, rowHeight = 0;
};

}  // namespace Velmora
