#pragma once

#include <functional>
#include <initializer_list>

#include "engine/graphics/shapes/model_builder.h"

// Shapes beyond the builder's own, in its present paint. Places are the middle of the underside, fronts look
// towards -z, and outlines are convex.
namespace Velmora::Solids {

Vector2 OnCircle(float degrees);  // from +x over +y
// The middles of equal shares of a length that is centred on 0.
std::vector<float> Spread(int count, float length);
// Builds once for each of `count` even turns around a place, the first unturned.
void Ring(ModelBuilder& model, const Vector3& place, int count, const std::function<void(int index)>& build);
// Builds on each wall of a block, the front first, with the middle of the wall's foot as the origin.
void EachWall(ModelBuilder& model, const Vector3& place, const Vector3& size,
              const std::function<void(int side, float width)>& build);

// Flat, as if painted on a wall.
void WallFace(ModelBuilder& model, const Vector3& place, const std::vector<Vector2>& outline);
void Patch(ModelBuilder& model, const Vector3& foot, const Vector2& size);
void ArchedPatch(ModelBuilder& model, const Vector3& foot, const Vector2& size);
void RoundPatch(ModelBuilder& model, const Vector3& middle, float radius);

// The outline of a prism runs clockwise, seen from above; that of a slab is seen from the front.
void Prism(ModelBuilder& model, const Vector3& place, std::span<const Vector2> outline, float height);
void Slab(ModelBuilder& model, const Vector3& place, std::vector<Vector2> outline, float depth);
void Rounded(ModelBuilder& model, const Vector3& place, const Vector3& size, float radius);
void Vault(ModelBuilder& model, const Vector3& place, const Vector3& size);  // half a barrel, along z
// Round limbs from point to point, for stalks, necks and legs.
void Stalk(ModelBuilder& model, std::initializer_list<Vector3> points, float radius);
void Disc(ModelBuilder& model, const Vector3& middle, float radius, float depth);  // upright
void Blob(ModelBuilder& model, const Vector3& middle, const Vector3& size, int sides = 8);
void Spin(ModelBuilder& model, const Vector3& place, std::initializer_list<Vector2> outline, int sides = 12);
// A bent rod in the upright plane; degrees run from +x over the top.
void Hoop(ModelBuilder& model, const Vector3& middle, const Vector2& radius, const Vector2& degrees,
          float thickness);

}  // namespace Velmora::Solids
