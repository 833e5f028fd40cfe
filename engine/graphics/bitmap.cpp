/*
 * Keeps a picture as RGBA pixels, reads and writes it as PNG with libpng's simplified interface,
 * and can paste, halve and compare. Row 0 is the bottom row: Load and Save both pass a negative
 * stride, so a picture keeps its direction on the way through. Changing one of them alone would
 * turn pictures upside down.
 */
#include "engine/graphics/bitmap.h"

#include <png.h>

#include <cstdlib>

#include "engine/base/error.h"

namespace Velmora {

Bitmap::Bitmap(int width, int height, Color32 fill) : width(width), height(height) {
    if (width <= 0 || height <= 0) throw ArgumentError("A picture needs a width and a height");
    // Widened before multiplying, so that the product isn't computed as an int.
    pixels.assign(static_cast<std::size_t>(width) * height, fill);
}

Bitmap Bitmap::Load(const std::string& path) {
    png_image image{};
    // libpng wants the structure zeroed and its version set before the first call.
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, path.c_str())) {
        throw Error("Can't read the picture " + path + ": " + image.message);
    }
    image.format = PNG_FORMAT_RGBA;
    // Sizes come from the file: one that claims more than a texture can hold is refused before memory is
    // taken.
    if (image.width > 16384 || image.height > 16384) {
        // Reading has begun and libpng holds memory for it. Finishing the read would release that,
        // but this way out skips it.
        png_image_free(&image);
        throw Error("The picture " + path + " is too large");
    }
    Bitmap result(static_cast<int>(image.width), static_cast<int>(image.height));
    const auto stride = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));  // negative: last row first
    if (!png_image_finish_read(&image, nullptr, result.pixels.data(), stride, nullptr)) {
        throw Error("Can't read the picture " + path + ": " + image.message);
    }
    return result;
}

void Bitmap::Save(const std::string& path) const {
    if (IsEmpty()) throw StateError("An empty picture can't be saved as " + path);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.format = PNG_FORMAT_RGBA;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    const auto stride = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), stride, nullptr)) {
        throw Error("Can't write the picture " + path + ": " + image.message);
    }
}

// Replaces pixels without blending and clips at the borders. A source 10 wide at x = -3 on a
// target 5 wide gives left 0 and right 5, so its columns 3 to 7 are copied.
void Bitmap::Paste(const Bitmap& source, int x, int y) {
    const int left = std::max(x, 0), right = std::min(x + source.width, width);
    // Nothing overlaps sideways, and At would be asked for columns that don't exist.
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + source.height, height); ++row) {
        const Color32* from = &source.At(left - x, row - y);
        std::copy(from, from + (right - left), &At(left, row));
    }
}

Bitmap Bitmap::Halved() const {
    Bitmap result(std::max(width / 2, 1), std::max(height / 2, 1));
    for (int y = 0; y < result.height; ++y) {
        for (int x = 0; x < result.width; ++x) {
            int r = 0, g = 0, b = 0, a = 0;
            // i % 2 and i / 2 walk through the block of 2 by 2. Colours are weighted by alpha, so
            // clear pixels don't tint the edges: one opaque red pixel and three clear ones give
            // full red with alpha (255 + 2) / 4 = 64.
            for (int i = 0; i < 4; ++i) {
                const Color32& pixel =
                    At(std::min(x * 2 + i % 2, width - 1), std::min(y * 2 + i / 2, height - 1));
                r += pixel.r * pixel.a;
                g += pixel.g * pixel.a;
                b += pixel.b * pixel.a;
                a += pixel.a;
            }
            // Without alpha there is no colour to average and the division would be by zero; the
            // pixel keeps the fill of the new bitmap.
            if (a == 0) continue;
            // Adding half the divisor rounds to the nearest number instead of down.
            auto mean = [a](int sum) { return static_cast<std::uint8_t>((sum + a / 2) / a); };
            result.At(x, y) = {mean(r), mean(g), mean(b), static_cast<std::uint8_t>((a + 2) / 4)};
        }
    }
    return result;
}

// The mean difference per channel, from 0 to 255. Pictures of different sizes, or empty ones,
// count as wholly different. If one pixel of four differs by 8 in one channel, the result is 8 /
// 16 = 0.5.
double Difference(const Bitmap& a, const Bitmap& b) {
    if (a.Width() != b.Width() || a.Height() != b.Height() || a.IsEmpty()) return 255;
    double sum = 0;
    for (std::size_t i = 0; i < a.Pixels().size(); ++i) {
        const Color32 &p = a.Pixels()[i], &q = b.Pixels()[i];
        sum += std::abs(p.r - q.r) + std::abs(p.g - q.g) + std::abs(p.b - q.b) + std::abs(p.a - q.a);
    }
    return sum / (4.0 * static_cast<double>(a.Pixels().size()));
}

}  // namespace Velmora
