#pragma once

#include <initializer_list>

#include "art/modelling/parts.h"

// What the old cities are trimmed with. As in Parts, places are the middle of the underside and fronts look
// towards -z.
namespace Velmora::Ornaments {

inline constexpr Color Brick = Color::FromHex(0xDB6A4B);
inline constexpr Color YellowBrick = Color::FromHex(0xEBB970);
inline constexpr Color Slate = Color::FromHex(0x5C6C9E);
inline constexpr Color RacingGreen = Color::FromHex(0x278A62);
inline constexpr Color Limestone = Color::FromHex(0xFFE7BA);
inline constexpr Color Zinc = Color::FromHex(0x6489CC);
inline constexpr Color Verdigris = Color::FromHex(0x54C4A4);
inline constexpr Color Wine = Color::FromHex(0xCB3A58);
inline constexpr Color Silver = Color::FromHex(0xDCE6F5);

// The middles of `count` equal parts of a length that lies around 0.
std::vector<float> Spread(int count, float length);

// Plain shapes, in the present paint.
void Patch(ModelBuilder& model, const Vector3& foot, const Vector2& size);  // painted on a wall
void ArchedPatch(ModelBuilder& model, const Vector3& foot, const Vector2& size);
void Slab(ModelBuilder& model, const Vector3& place, std::vector<Vector2> convexOutline, float depth);
void Vault(ModelBuilder& model, const Vector3& place, const Vector3& size);        // half a barrel, along z
void Disc(ModelBuilder& model, const Vector3& middle, float radius, float depth);  // upright
void Blob(ModelBuilder& model, const Vector3& middle, const Vector3& size, int sides = 8);
void Spin(ModelBuilder& model, const Vector3& place, std::initializer_list<Vector2> outline, int sides = 12);
// A bent rod in the upright plane; degrees run from +x over the top.
void Hoop(ModelBuilder& model, const Vector3& middle, const Vector2& radius, const Vector2& degrees,
          float thickness);

// On buildings.
void Railing(ModelBuilder& model, const Vector3& place, float length, const Color& color, float yaw = 0);
void Pillar(ModelBuilder& model, const Vector3& place, float height, float radius = 0.06f);
void Portico(ModelBuilder& model, const Vector3& place, const Vector3& size, int pillars, const Color& roof);
void Steps(ModelBuilder& model, const Vector3& place, float width, int count);  // down towards the front
void Gate(ModelBuilder& model, const Vector3& foot, const Vector2& size, const Color& color);
void Canopy(ModelBuilder& model, const Vector3& foot, float length, const Color& color);  // over a carpet
void ChimneyStack(ModelBuilder& model, const Vector3& place, float height, const Color& color, int pots = 2);
void Spire(ModelBuilder& model, const Vector3& place, float radius, float height, const Color& color);
void Cupola(ModelBuilder& model, const Vector3& place, float radius, const Color& color);
void HotelStars(ModelBuilder& model, const Vector3& place, int stars, const Color& board);

// Around them.
void Patio(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color);
void Hedge(ModelBuilder& model, const Vector3& place, const Vector2& size);
void Topiary(ModelBuilder& model, const Vector3& place, float height = 0.5f);
void Blossoms(ModelBuilder& model, const Vector3& place, float size, const Color& color);  // a bush in bloom
void Basin(ModelBuilder& model, const Vector3& place, float radius);                       // with a jet
void Statue(ModelBuilder& model, const Vector3& place, float height, const Color& color);
void Lantern(ModelBuilder& model, const Vector3& place, float size, const Color& color);
void StreetLantern(ModelBuilder& model, const Vector3& place, const Color& color);
void CafeTable(ModelBuilder& model, const Vector3& place, const Color& chairs, float yaw = 0);
void Barrel(ModelBuilder& model, const Vector3& place);

}  // namespace Velmora::Ornaments
