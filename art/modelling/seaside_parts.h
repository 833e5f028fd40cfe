#pragma once

#include "art/modelling/parts.h"
#include "art/modelling/solids.h"

namespace Velmora {

// What the buildings of the seaside town share. As in Parts, places are the middle of the underside, fronts
// look towards -z, and parts for walls stand with their back on the wall.
namespace SeasideParts {

using namespace Solids;

inline constexpr Color Straw = Color::FromHex(0xEDBE62);
inline constexpr Color Shallows = Color::FromHex(0x62DCE0);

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
void Lounger(ModelBuilder& model, const Vector3& place, float yaw, const Color& color);
void Surfboard(ModelBuilder& model, const Vector3& place, float length, const Color& color);  // upright
void Hull(ModelBuilder& model, const Vector3& place, const Vector3& size);  // the bow towards +x
void Dinghy(ModelBuilder& model, const Vector3& place, float yaw, const Color& color);
// Lighter than Parts::Palm, for where there are many.
void CoconutPalm(ModelBuilder& model, const Vector3& place, float height);

}  // namespace SeasideParts

}  // namespace Velmora
