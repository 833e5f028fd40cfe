#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/maths/color.h"

namespace Velmora {

// A colour as four bytes, as pictures and vertices store it.
struct Color32 {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color32() = default;
    constexpr Color32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a = 255)
        : r(r), g(g), b(b), a(a) {}
    constexpr Color32(const Color& color)
        : r(Byte(color.r)), g(Byte(color.g)), b(Byte(color.b)), a(Byte(color.a)) {}
    constexpr operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;

private:
    static constexpr std::uint8_t Byte(float share) {
        return share <= 0 ? 0 : share >= 1 ? 255 : static_cast<std::uint8_t>(share * 255 + 0.5f);
    }
};

// Pixels in memory. Row 0 is the lowest, as everywhere in the game y points up.
class Bitmap {
public:
    Bitmap() = default;
    Bitmap(int width, int height, Color32 fill = {0, 0, 0, 0});

    // PNG files. Both throw an Error that names the file.
    static Bitmap Load(const std::string& path);
    void Save(const std::string& path) const;

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsEmpty() const { return pixels.empty(); }
    Color32& At(int x, int y) { return pixels[static_cast<std::size_t>(y) * width + x]; }
    const Color32& At(int x, int y) const { return pixels[static_cast<std::size_t>(y) * width + x]; }
    std::vector<Color32>& Pixels() { return pixels; }
    const std::vector<Color32>& Pixels() const { return pixels; }

    // Copies another bitmap into this one with its lower left corner at x, y; what sticks out is cut off.
    void Paste(const Bitmap& source, int x, int y);

    // Half the size, each pixel the mean of four, weighted by their opacity.
    Bitmap Halved() const;

private:
    int width = 0;
    int height = 0;
    std::vector<Color32> pixels;
};

// The mean difference per colour channel (0 to 255) of two pictures, 255 when their sizes differ. Compares
// pictures of different graphics drivers, which never agree to the last bit.
double Difference(const Bitmap& a, const Bitmap& b);

}  // namespace Velmora
