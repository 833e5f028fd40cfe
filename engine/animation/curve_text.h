#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// Curves in texts:
//
//     speed: 3                               # always the same
//     speed: { 0: 1, 0.5: 3 }                # straight from point to point
//     speed: { smooth: { 0: 1, 0.5: 3 } }    # slowly out of each point and into the next
//     speed: { steps: { 0: 1, 0.5: 3 } }     # each value until the next
//     speed: { keys: [[0, 1, 0, 2], ...] }   # time, value, slope before and after
template <>
struct FieldKind<Curve> {
    static void Read(Curve& value, const TextNode& text, FieldContext& context);
    static std::string Write(const Curve& value);
};

// The same for values of several numbers: one curve for each. A point may name all of them in a list.
std::vector<Curve> ReadCurves(const TextNode& text, int count);

}  // namespace Velmora
