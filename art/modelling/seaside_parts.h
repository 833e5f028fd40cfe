#pragma once

#include <functional>

#include "art/modelling/parts.h"

namespace Velmora {

// What the buildings of the seaside town share. As in Parts, places are the middle of the underside, fronts
// look towards -z, and parts for walls stand with their back on the wall.
namespace SeasideParts {

inline constexpr Color Straw = Color::FromHex(0xEDBE62);
inline constexpr Color Shallows = Color::FromHex(0x62DCE0);

// The middles of equal shares of a length that is centred on 0.
std::vector<float> Spread(int count, float length);
// Builds once for each of `count` even turns around a place, the first unturned.
void Ring(ModelBuilder& model, const Vector3& place, int count, const std::function<void(int index)>& build);
// Builds on each wall of a block, the front first, with the middle of the wall's foot as the origin.
void EachWall(ModelBuilder& model, const Vector3& place, const Vector3& size,
              const std::function<void(int side, float width)>& build);

// Solids in the present colour. Outlines are convex and run clockwise, seen from above or from the front.
void Prism(ModelBuilder& model, const Vector3& place, std::span<const Vector2> outline, float height);
void Profile(ModelBuilder& model, const Vector3& place, std::span<const Vector2> outline, float depth);
void Rounded(ModelBuilder& model, const Vector3& place, const Vector3& size, float radius);
void Vault(ModelBuilder& model, const Vector3& place, const Vector3& size);  // ridge along z
void Arch(ModelBuilder& model, const Vector3& place, const Vector2& size);   // flat, on a wall
void Disc(ModelBuilder& model, const Vector3& middle, float radius);         // likewise
// Round limbs from point to point, for stalks, necks and legs.
void Stalk(ModelBuilder& model, std::initializer_list<Vector3> points, float radius);

// Roofs.
void FrontGable(ModelBuilder& model, const Vector3& place, const Vector3& size, const Color& wall,
                const Color& roof);  // size: of the wall's triangle and the house's depth
void Canopy(ModelBuilder& model, const Vector3& place, float radius, float height, const Color& color,
            int slices = 12);  // a tent, striped with cream

// On walls.
void ArchWindow(ModelBuilder& model, const Vector3& place, const Vector2& size,
                const Color& frame = Palette::Paper, const Color& pane = Palette::Glass);
void Porthole(ModelBuilder& model, const Vector3& middle, float radius, const Color& frame = Palette::Paper);
void Balcony(ModelBuilder& model, const Vector3& place, float width, const Color& color);
void LifeRing(ModelBuilder& model, const Vector3& middle, float radius);

// On the ground and on terraces.
void Deck(ModelBuilder& model, const Vector3& place, const Vector2& size);
void Railing(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);
void Pool(ModelBuilder& model, const Vector3& place, const Vector2& size, float radius = 0.12f);
void Hedge(ModelBuilder& model, const Vector3& place, const Vector3& size);
void Lounger(ModelBuilder& model, const Vector3& place, float yaw, const Color& color);
void Surfboard(ModelBuilder& model, const Vector3& place, float length, const Color& color);  // upright
void Hull(ModelBuilder& model, const Vector3& place, const Vector3& size);  // the bow towards +x
void Dinghy(ModelBuilder& model, const Vector3& place, float yaw, const Color& color);
// Lighter than Parts::Palm, for where there are many.
void CoconutPalm(ModelBuilder& model, const Vector3& place, float height);

}  // namespace SeasideParts

}  // namespace Velmora
