/*
 * Turns positions into indexes of one flat block of cells and back. Array2DKeys walks the
 * positions of a grid without touching cells; Array2D holds the cells, and its operator[] checks
 * the index. Copying a grid shares its cells, so a write through one copy shows in the others.
 * Create, and Resize through it, gives one grid new cells and leaves the others with the old.
 */
#pragma once

#include <algorithm>
#include <iterator>
#include <memory>

#include "engine/base/error.h"
#include "engine/maths/vector.h"

namespace Velmora {

// Cells lie row by row: x is the column, y the row.
namespace Array2DHelpers {

// In a grid 3 wide, (2, 1) becomes 1 * 3 + 2 = 5. Expects x to lie within the row.
inline int CoordToIndex(const Vector2Int& position, const Vector2Int& size) {
    return position.y * size.x + position.x;
}
inline Vector2Int IndexToCoord(int index, const Vector2Int& size) {
    if (size.x == 0) throw ArgumentError("A grid without columns has no cells");
    // The way back: in a grid 3 wide, 5 % 3 = 2 and 5 / 3 = 1 give (2, 1).
    return {index % size.x, index / size.x};
}

}  // namespace Array2DHelpers

// The positions of a grid, or of a part of it, to be walked row by row.
class Array2DKeys {
public:
    explicit Array2DKeys(const Vector2Int& size, const Vector2Int& offset = {0, 0})
        : size(size), offset(offset) {}

    class Iterator {
    public:
        using difference_type = int;
        using value_type = Vector2Int;

        Iterator() = default;
        // Copies size and offset, so it may outlive the keys that it came from.
        Iterator(const Array2DKeys& keys, int index) : size(keys.size), offset(keys.offset), index(index) {}
        Vector2Int operator*() const { return Array2DHelpers::IndexToCoord(index, size) + offset; }
        Iterator& operator++() {
            index++;
            return *this;
        }
        Iterator operator++(int) { return {Array2DKeys(size, offset), index++}; }
        bool operator==(const Iterator& other) const { return index == other.index; }

    private:
        Vector2Int size{0, 0}, offset{0, 0};
        int index = 0;
    };
    Iterator begin() const { return {*this, 0}; }
    // Without the two limits, a size of (-2, -3) would count 6 positions instead of none.
    Iterator end() const { return {*this, std::max(size.x, 0) * std::max(size.y, 0)}; }

private:
    Vector2Int size, offset;
};

// A grid of values. Copies share their cells until one of them makes new ones.
template <class T>
class Array2D {
public:
    Array2D() = default;
    Array2D(int width, int height, bool doCreate = true) : size(width, height) {
        // Without Create the size is known but count stays 0, so operator[] throws for each index.
        if (doCreate) Create();
    }

    void Create() {
        if (size.x < 0 || size.y < 0) throw ArgumentError("A grid can't have a negative size");
        count = size.x * size.y;
        // The array is value-initialized, so numbers start at 0.
        cells = std::make_shared<T[]>(static_cast<std::size_t>(count));
    }
    void Clear() { std::fill_n(cells.get(), count, T()); }
    void Dispose() { *this = {}; }
    void Resize(int width, int height, bool copyData) {
        // Holds on to the old cells, which Create would otherwise free if no copy shares them.
        const Array2D old = *this;
        size = {width, height};
        Create();
        // From 3x2 to 2x3 the common part is 2x2; the new last row keeps its fresh values.
        if (copyData) CopyTo(glm::min(old.size, size), old, {0, 0}, *this, {0, 0});
    }

    int Width() const { return size.x; }
    int Height() const { return size.y; }
    const Vector2Int& Size() const { return size; }
    int Count() const { return count; }
    Array2DKeys Keys() const { return Array2DKeys(size); }

    T& operator[](int index) const {
        if (index < 0 || index >= count) throw IndexError("The grid has no such cell");
        return cells[index];
    }
    T& operator[](const Vector2Int& position) const {
        return (*this)[Array2DHelpers::CoordToIndex(position, size)];
    }
    T* begin() const { return cells.get(); }
    T* end() const { return cells.get() + count; }

    // Copies whole rows; one that doesn't fit is left out and reported.
    static void CopyTo(const Vector2Int& copySize, const Array2D& source, const Vector2Int& sourcePosition,
                       const Array2D& destination, const Vector2Int& destinationPosition) {
        for (int row = 0; row < copySize.y; row++) {
            const int from = Array2DHelpers::CoordToIndex(sourcePosition + Vector2Int(0, row), source.size);
            const int to =
                Array2DHelpers::CoordToIndex(destinationPosition + Vector2Int(0, row), destination.size);
            if (copySize.x < 0 || from < 0 || to < 0 || from + copySize.x > source.count ||
                to + copySize.x > destination.count) {
                throw IndexError("The region doesn't lie in both grids");
            }
            std::copy_n(source.begin() + from, copySize.x, destination.begin() + to);
        }
    }

private:
    Vector2Int size{0, 0};
    int count = 0;
    std::shared_ptr<T[]> cells;
};

}  // namespace Velmora
