#pragma once

#include <vector>

namespace Velmora {

enum class OverlapStatus { Nothing, Partial, Complete };

// A run of whole numbers; the end isn't part of it.
struct IntRange {
    int start = 0;
    int length = 0;

    static IntRange FromTo(int start, int end) { return {start, end - start}; }
    int End() const { return start + length; }
    float Center() const { return static_cast<float>(start) + static_cast<float>(length) * 0.5f; }
    bool Contains(int index) const { return start <= index && index < End(); }

    // Ranges that only touch overlap too.
    bool Overlaps(const IntRange& other) const;
    // Also says whether the other range lies completely in this one.
    bool Overlaps(const IntRange& other, OverlapStatus& status) const;

    IntRange Move(int offset) const { return {start + offset, length}; }
    IntRange Encapsulate(const IntRange& other) const;  // the smallest range that holds both
    IntRange Merge(const IntRange& other) const { return Encapsulate(other); }
    IntRange Inflate(int extent) const { return {start - extent, length + 2 * extent}; }
    IntRange Expand(int direction) const;  // on the side of the sign
    IntRange Truncate(int extent) const { return {start + extent, length - extent}; }
    IntRange Trim(int extent) const { return {start, length - extent}; }
    IntRange Clamp(const IntRange& boundary) const;
    IntRange Intersect(const IntRange& other) const;  // of negative length when they are apart

    // What only one of the two ranges covers: before the overlap and after it.
    void ExclusiveOr(const IntRange& other, IntRange& left, IntRange& right) const;
    // What stays before and after the part taken out.
    void Substract(const IntRange& subtracted, IntRange& left, IntRange& right) const;

    bool operator==(const IntRange&) const = default;
};

// Sorts the ranges and joins those that overlap or touch.
void Consolidate(std::vector<IntRange>& ranges);

}  // namespace Velmora
