#pragma once

#include <functional>
#include <optional>

#include "art/modelling/ornaments.h"

namespace Velmora {

struct WindowStyle {
    Color frame = Palette::Paper;
    Color glass = Palette::Glass;
    bool arched = false;
    std::optional<Color> shutters{}, flowers{};
};

// On a wall that looks towards -z.
void StyledWindow(ModelBuilder& model, const Vector3& foot, const Vector2& size,
                  const WindowStyle& style = {});

// A block of a house, stacked from the ground up and finished on all four sides:
//     Wing(m, {0, 0.2f}, {1.5f, 1}, {3, 2}).Shops(Red).Storey(Cream).Cornice().Mansard(Zinc);
class Wing {
public:
    // Bays: windows along the front and along the side.
    Wing(ModelBuilder& model, const Vector2& middle, const Vector2& size, const Vector2Int& bays)
        : m(model), middle(middle), size(size), bays(bays) {}

    Wing& Storey(const Color& wall, const WindowStyle& windows = {}, float height = 0.6f);
    // A storey whose middle bay at the front, or the two middle ones, stay free for a door.
    Wing& Entrance(const Color& wall, const WindowStyle& windows = {}, float height = 0.68f);
    Wing& Shops(const Color& paint, std::optional<Color> awnings = {});
    Wing& Timbered(const Color& wall, const Color& beams);  // juts out over what is below

    Wing& Cornice(const Color& color = Palette::Paper);
    Wing& Balcony(const Color& railing, float depth = 0.12f);
    Wing& Corners(const Color& color);  // of all the storeys so far

    Wing& Gable(const Color& roof, float height);       // ridge along x
    Wing& FrontGable(const Color& roof, float height);  // ridge along z
    Wing& Hip(const Color& roof, float height);
    Wing& Mansard(const Color& roof, float height = 0.52f);
    Wing& Terrace(const Color& floor, const Color& parapet = Palette::Paper);
    Wing& Chimneys(const Color& color, int pots = 2);  // at both ends of the roof

    // The ridge, or what a roof has to stand on.
    Vector3 Top() const { return {middle.x, top, middle.y}; }

private:
    struct Side {
        bool isFront;
        float width, z;
        std::vector<float> bays;
        float bayWidth;
    };
    // Calls with the builder on the present top, turned so that the side looks towards -z.
    void EachSide(const std::function<void(const Side&)>& build);
    Wing& Walled(const Color& wall, const WindowStyle& windows, float height, bool hasDoor);
    Wing& Pitched(const Color& roof, float height, float yaw, const Vector2& area);

    ModelBuilder& m;
    Vector2 middle, size;
    Vector2Int bays;
    float top = 0.03f;
    Color lastWall = Palette::Cream;
};

// A round tower with windows all around. Returns the middle of its top.
Vector3 RoundTower(ModelBuilder& model, const Vector2& middle, float radius, int storeys, const Color& wall,
                   const Color& bands = Palette::Paper);

}  // namespace Velmora
