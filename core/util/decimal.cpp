/*
 * Calculates with exact decimal numbers, each held as a sign and a whole coefficient divided by
 * ten to the power of its scale. The operators bring their operands to whole numbers of 512 bits,
 * calculate there without loss and leave it to Fit to bring the result back to 96 bits and 28
 * decimals, or to throw. The spreadsheet functions at the end are built on these operators and on
 * Floor, Ceiling and Round.
 */
#include "core/util/decimal.h"

#include "engine/base/format.h"

namespace Velmora {

namespace {

constexpr int MostDecimals = 28;

template <class Number>
Number TenTo(int exponent) {
    // An exponent of zero or less leaves 1.
    Number power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

}  // namespace

// Drops the digits that there is no room for, all at once so that the result is rounded only once.
Decimal Decimal::Fit(bool negative, Wide coefficient, int scale) {
    const Wide largest = (Wide{1} << 96) - 1;
    int dropped = std::max(0, scale - MostDecimals);
    const auto rounded = [&] {
        const Wide power = TenTo<Wide>(dropped);
        const Wide whole = coefficient / power, twice = coefficient % power * 2;
        // Halves go to the even neighbour: with one digit dropped, 25 becomes 2 and 35 becomes 4.
        const bool up = twice > power || (twice == power && whole % 2 == 1);
        return Wide(whole + (up ? 1 : 0));
    };
    while (rounded() > largest) dropped++;
    // Only decimals may be dropped. Needing to drop more than there are means that the whole part
    // itself doesn't fit.
    if (dropped > scale && dropped > 0) throw ArithmeticError("The number is too large");
    Decimal result;
    result.coefficient = static_cast<unsigned __int128>(rounded());
    // Zero never carries a minus sign, not even when a small negative number is rounded to it.
    result.negative = negative && result.coefficient != 0;
    result.scale = scale - dropped;
    return result;
}

// Negating as an unsigned number also works for the lowest value, whose positive counterpart
// doesn't fit a signed one.
Decimal::Decimal(std::int64_t value)
    : negative(value < 0), coefficient(value < 0 ? 0 - static_cast<std::uint64_t>(value) : value) {}

// Takes an optional minus, digits and at most one point, so a plus sign, a space or an exponent is
// refused. "-12.50" gives the coefficient 1250 and the scale 2, which keeps the last zero.
Decimal::Decimal(std::string_view text) {
    std::string_view rest = text;
    const bool minus = rest.starts_with('-');
    if (minus) rest.remove_prefix(1);
    Wide digits = 0;
    int decimals = 0;
    bool pastPoint = false, hasDigit = false;
    for (const char c : rest) {
        if (c == '.' && !pastPoint) {
            // The length limit on digits keeps the coefficient below 10^99, well within 512 bits.
            pastPoint = true;
        } else if (c >= '0' && c <= '9' && rest.size() < 100) {
            digits = digits * 10 + static_cast<unsigned>(c - '0');
            decimals += pastPoint;
            hasDigit = true;
        } else {
            // Makes a bad character fail the check below, even after good digits.
            hasDigit = false;
            break;
        }
    }
    if (!hasDigit) throw ArgumentError("\"" + std::string(text) + "\" is no number");
    *this = Fit(minus, digits, decimals);
}

// Throws above 28 but answers 0 below -28, so a caller that divides by the result gets an error
// there. An exponent of -2 is stored as 1 with the scale 2.
Decimal Decimal::PowerOfTen(int exponent) {
    if (exponent > MostDecimals) throw ArithmeticError("The number is too large");
    if (exponent < -MostDecimals) return 0;
    return exponent >= 0 ? Fit(false, TenTo<Wide>(exponent), 0) : Fit(false, 1, -exponent);
}

Decimal Decimal::operator-() const {
    Decimal result = *this;
    result.negative = !negative && coefficient != 0;
    return result;
}
Decimal Decimal::Abs() const {
    return negative ? -*this : *this;
}

Decimal Decimal::Truncate() const {
    // Dividing the bare coefficient cuts towards zero: -2.7 is 27 with the scale 1 and gives -2.
    return Fit(negative, coefficient / TenTo<Wide>(scale), 0);
}
Decimal Decimal::Floor() const {
    const Decimal whole = Truncate();
    // Truncating lifts a negative number that isn't whole, so one is taken off: -2.7 gives -2,
    // then -3.
    return whole > *this ? whole - 1 : whole;
}
Decimal Decimal::Ceiling() const {
    return -(-*this).Floor();
}

Decimal Decimal::Round(int decimals) const {
    if (decimals < 0 || decimals > MostDecimals) throw ArgumentError("A number has 0 to 28 decimals");
    if (scale <= decimals) return *this;
    const Wide power = TenTo<Wide>(scale - decimals);
    // Half a unit is added to the size before the cut, so halves move away from zero, unlike in
    // Fit: 2.345 to two decimals is (2345 + 5) / 10 = 235, thus 2.35.
    return Fit(negative, (coefficient + power / 2) / power, decimals);
}

std::string Decimal::ToString() const {
    std::string text;
    // Goes on until there is a digit before the point: 5 with the scale 2 becomes "005", then
    // "0.05".
    for (unsigned __int128 rest = coefficient; rest != 0 || static_cast<int>(text.size()) <= scale;
         rest /= 10) {
        text.insert(text.begin(), static_cast<char>('0' + static_cast<int>(rest % 10)));
    }
    if (scale > 0) text.insert(text.size() - scale, ".");
    return (negative ? "-" : "") + text;
}

Decimal operator+(const Decimal& a, const Decimal& b) {
    using Wide = Decimal::Wide;
    // Both are brought to the larger scale: 1.5 + 0.25 is 150 + 25 with the scale 2.
    const int scale = std::max(a.scale, b.scale);
    const Wide first = a.coefficient * TenTo<Wide>(scale - a.scale);
    const Wide second = b.coefficient * TenTo<Wide>(scale - b.scale);
    if (a.negative == b.negative) return Decimal::Fit(a.negative, first + second, scale);
    // The coefficients are unsigned, so the smaller is taken from the larger, whose sign the
    // result gets.
    return first >= second ? Decimal::Fit(a.negative, first - second, scale)
                           : Decimal::Fit(b.negative, second - first, scale);
}

Decimal operator*(const Decimal& a, const Decimal& b) {
    // Widened before multiplying, since the product of two coefficients may need 192 bits.
    return Decimal::Fit(a.negative != b.negative, Decimal::Wide(a.coefficient) * b.coefficient,
                        a.scale + b.scale);
}

Decimal operator/(const Decimal& a, const Decimal& b) {
    using Wide = Decimal::Wide;
    if (b.coefficient == 0) throw ArithmeticError("A number can't be divided by zero");
    constexpr int moreDigits = 60;  // beyond any result's last digit
    Wide quotient = a.coefficient * TenTo<Wide>(moreDigits) / b.coefficient;
    int scale = a.scale - b.scale + moreDigits;
    // Takes off the zeros that the extra digits brought: 1 / 8 is 125 followed by 57 zeros with
    // the scale 60, and ends as 125 with the scale 3.
    while (scale > 0 && quotient % 10 == 0) {
        quotient /= 10;
        if (--scale == 0 || quotient == 0) break;
    }
    return Decimal::Fit(a.negative != b.negative, quotient, quotient == 0 ? 0 : scale);
}

Decimal operator%(const Decimal& a, const Decimal& b) {
    using Wide = Decimal::Wide;
    if (b.coefficient == 0) throw ArithmeticError("A number can't be divided by zero");
    const int scale = std::max(a.scale, b.scale);
    const Wide rest =
        a.coefficient * TenTo<Wide>(scale - a.scale) % (b.coefficient * TenTo<Wide>(scale - b.scale));
    return Decimal::Fit(a.negative, rest, scale);
}

namespace ExcelFunctions {

namespace {

Decimal ToMultiple(const Decimal& number, const Decimal& significance, bool up) {
    if (number > 0 && significance < 0) {
        throw ArgumentError(
            Format("cannot have Positive number {0} with negative significance {1}", number, significance));
    }
    // An exact multiple must leave here, or a step away from zero would carry it to the next one.
    if (number % significance == 0) return number;
    const Decimal size = significance.Abs();
    const Decimal multiple = (number.Abs() / size).Truncate();
    // The steps below count from zero, so for a negative number with a positive significance the
    // direction turns round: FLOOR(-7, 2) finds 3 whole steps, adds one and gives -8.
    const bool awayFromZero = number < 0 && significance > 0 ? !up : up;
    return (multiple + (awayFromZero ? 1 : 0)) * size * number.Sign();
}

// Only the whole part counts when rounding to tens and more.
Decimal RoundSize(const Decimal& number, int digits, Decimal (Decimal::*round)() const) {
    const Decimal size = number.Abs(), whole = size.Floor(), factor = Decimal::PowerOfTen(digits);
    // Rounding the size and restoring the sign later makes Ceiling go away from zero. With
    // positive digits only the fraction is scaled: ROUNDUP(-1.231, 2) turns 23.1 into 24 and gives
    // -1.24.
    const Decimal rounded = digits == 0  ? (size.*round)()
                            : digits < 0 ? ((whole * factor).*round)() / factor
                                         : whole + (((size - whole) * factor).*round)() / factor;
    return rounded * number.Sign();
}

}  // namespace

Decimal MROUND(const Decimal& number, const Decimal& significance) {
    // A half step goes away from zero: 7.5 with the significance 5 is 1.5 steps, thus 2, and gives
    // 10.
    return (number / significance).Round(0) * significance;
}
Decimal FLOOR(const Decimal& number, const Decimal& significance) {
    return ToMultiple(number, significance, false);
}
Decimal CEILING(const Decimal& number, const Decimal& significance) {
    return ToMultiple(number, significance, true);
}
Decimal ROUNDUP(const Decimal& number, int digits) {
    return RoundSize(number, digits, &Decimal::Ceiling);
}
Decimal ROUNDDOWN(const Decimal& number, int digits) {
    return RoundSize(number, digits, &Decimal::Floor);
}
Decimal ROUND(const Decimal& number, int digits) {
    if (digits >= 0) return number.Round(digits);
    // Tens and more are rounded as whole numbers: 1250 to -2 digits is 12.5, then 13, then 1300.
    const Decimal factor = Decimal::PowerOfTen(-digits);
    return (number / factor).Round(0) * factor;
}

}  // namespace ExcelFunctions

}  // namespace Velmora
