#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/error.h"

namespace Velmora {

struct ArithmeticError : Error {
    using Error::Error;
};  // a division by zero, or a result out of range

// An exact decimal number of up to 28 digits, with up to 28 of them after the point.
class Decimal {
public:
    Decimal(std::int64_t value = 0);
    explicit Decimal(std::string_view text);  // "-12.50"
    static Decimal PowerOfTen(int exponent);

    Decimal Abs() const;
    Decimal Floor() const;
    Decimal Ceiling() const;
    Decimal Truncate() const;
    Decimal Round(int decimals) const;  // halves away from zero
    int Sign() const { return coefficient == 0 ? 0 : negative ? -1 : 1; }
    std::string ToString() const;

    Decimal operator-() const;
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b);
    friend Decimal operator%(const Decimal& a, const Decimal& b);  // with the sign of the first
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
        return (a - b).Sign() <=> 0;
    }
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a - b).Sign() == 0; }

private:
    using Wide = unsigned _BitInt(512);  // holds every intermediate result
    static Decimal Fit(bool negative, Wide coefficient, int scale);

    bool negative = false;
    unsigned __int128 coefficient = 0;  // below 2^96
    int scale = 0;
};

namespace MathUtils {
inline Decimal Clamp(const Decimal& value, const Decimal& min, const Decimal& max) {
    return std::min(std::max(value, min), max);
}
}  // namespace MathUtils

// Rounding as spreadsheets do it.
namespace ExcelFunctions {

Decimal MROUND(const Decimal& number, const Decimal& significance);
// To a multiple: with a positive significance towards minus and plus infinity, with a negative one (only for
// numbers that aren't positive) towards zero and away from it.
Decimal FLOOR(const Decimal& number, const Decimal& significance);
Decimal CEILING(const Decimal& number, const Decimal& significance);
// To so many decimals, or with negative digits to tens, hundreds and so on. Up is away from zero.
Decimal ROUND(const Decimal& number, int digits);
Decimal ROUNDUP(const Decimal& number, int digits);
Decimal ROUNDDOWN(const Decimal& number, int digits);
// Whole numbers wrap around when they get too large.
template <class Number>
Number SUM(const std::vector<Number>& numbers) {
    Number sum = 0;
    for (const Number& number : numbers) {
        if constexpr (std::is_integral_v<Number>)
            sum = static_cast<Number>(std::uint64_t(sum) + std::uint64_t(number));
        else
            sum = sum + number;
    }
    return sum;
}

}  // namespace ExcelFunctions

}  // namespace Velmora
