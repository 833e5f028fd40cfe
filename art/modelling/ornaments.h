/*
 * Offers trimmings that each add their shapes to the model they are given, and the colours that go
 * with them. Nothing is returned: the outcome is in the model, along with the paint last used.
 * Sizes are in the model's own units, but some functions scale a fixed design by one number, so
 * there a larger size also makes every detail larger.
 */
#pragma once

#include "art/modelling/parts.h"
#include "art/modelling/solids.h"

// What the old cities are trimmed with. As in Parts, places are the middle of the underside and fronts look
// towards -z.
namespace Velmora::Ornaments {

using namespace Solids;

inline constexpr Color Brick = Color::FromHex(0xDB6A4B);
inline constexpr Color YellowBrick = Color::FromHex(0xEBB970);
inline constexpr Color Slate = Color::FromHex(0x5C6C9E);
inline constexpr Color RacingGreen = Color::FromHex(0x278A62);
inline constexpr Color Limestone = Color::FromHex(0xFFE7BA);
inline constexpr Color Zinc = Color::FromHex(0x6489CC);
inline constexpr Color Verdigris = Color::FromHex(0x54C4A4);
inline constexpr Color Wine = Color::FromHex(0xCB3A58);
inline constexpr Color Silver = Color::FromHex(0xDCE6F5);

// On buildings.
void Railing(ModelBuilder& model, const Vector3& place, float length, const Color& color, float yaw = 0);
void Pillar(ModelBuilder& model, const Vector3& place, float height, float radius = 0.06f);
// Needs at least 2 pillars. size.y is the height of the pillars alone; the beam and the gable come
// on top, the latter rising by 0.26 of the width.
void Portico(ModelBuilder& model, const Vector3& place, const Vector3& size, int pillars, const Color& roof);
void Steps(ModelBuilder& model, const Vector3& place, float width, int count);  // down towards the front
void Gate(ModelBuilder& model, const Vector3& foot, const Vector2& size, const Color& color);
void Canopy(ModelBuilder& model, const Vector3& foot, float length, const Color& color);  // over a carpet
// The pots stand in a row along z, and the stack grows deeper by 0.13 for each.
void ChimneyStack(ModelBuilder& model, const Vector3& place, float height, const Color& color, int pots = 2);
void Spire(ModelBuilder& model, const Vector3& place, float radius, float height, const Color& color);
// The drum and the golden tip add to the height, which is 1.1 times the radius plus 0.3.
void Cupola(ModelBuilder& model, const Vector3& place, float radius, const Color& color);
// The stars show on both faces, and the board widens by 0.3 for each.
void HotelStars(ModelBuilder& model, const Vector3& place, int stars, const Color& board);

// Around them.
void Patio(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);
void Topiary(ModelBuilder& model, const Vector3& place, float height = 0.5f);
void Blossoms(ModelBuilder& model, const Vector3& place, float size, const Color& color);  // a bush in bloom
void Basin(ModelBuilder& model, const Vector3& place, float radius);                       // with a jet
void Statue(ModelBuilder& model, const Vector3& place, float height, const Color& color);
// The size is a scale: the roof is 1.15 times as wide, the whole 1.4 times as high.
void Lantern(ModelBuilder& model, const Vector3& place, float size, const Color& color);
void StreetLantern(ModelBuilder& model, const Vector3& place, const Color& color);
void CafeTable(ModelBuilder& model, const Vector3& place, const Color& chairs, float yaw = 0);
void Barrel(ModelBuilder& model, const Vector3& place);

}  // namespace Velmora::Ornaments
