/*
 * Checks Decimal's arithmetic, text and errors, then the spreadsheet rounding functions and SUM.
 * Operands with a fraction are made from text through D, so that no binary rounding gets into
 * them. The rounding cases stand in one table, which a single loop compares.
 */
#include "core/util/decimal.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

using namespace ExcelFunctions;

Decimal D(std::string_view text) {
    return Decimal(text);
}

TEST(Decimal, ReckonsExactly) {
    EXPECT_EQ((D("0.1") + D("0.2")).ToString(), "0.3");
    EXPECT_EQ((D("-1.50") * D("2")).ToString(), "-3.00");
    EXPECT_EQ((D("5") / D("-2")).ToString(), "-2.5");
    EXPECT_EQ((D("1") / D("3")).ToString(), "0.3333333333333333333333333333");
    EXPECT_EQ((D("100") / D("0.01")).ToString(), "10000");
    // The quotient is cut towards zero, -7.5 = 2 * -3 - 1.5, so the remainder has the dividend's
    // sign.
    EXPECT_EQ(D("-7.5") % D("2"), D("-1.5"));
    // This is 2^96 - 1; one more must throw, not round.
    const Decimal largest("79228162514264337593543950335");
    EXPECT_EQ(largest.ToString(), "79228162514264337593543950335");
    EXPECT_THROW(largest + 1, ArithmeticError);
    EXPECT_THROW(D("1") / 0, ArithmeticError);
    for (const char* wrong : {"", "-", "1.2.3", "1a"}) EXPECT_THROW(D(wrong), ArgumentError) << wrong;
}

TEST(ExcelFunctions, RoundAsSpreadsheetsDo) {
    // The step's sign turns the direction for negative numbers: FLOOR takes -2.5 to -3 with step
    // 1, but to -2 with step -1. ROUND and MROUND take halves away from zero: -1250 is -12.5
    // hundreds, which gives -1300.
    const struct {
        Decimal result;
        const char* expected;
    } cases[] = {
        {FLOOR(D("7.5"), 2), "6"},
        {CEILING(D("7.5"), 2), "8"},
        {FLOOR(D("-2.5"), 1), "-3"},
        {CEILING(D("-2.5"), 1), "-2"},
        {FLOOR(D("-2.5"), -1), "-2"},
        {CEILING(D("-2.5"), -1), "-3"},
        {FLOOR(-5, -1), "-5"},
        {FLOOR(0, 5), "0"},
        {MROUND(D("-2.5"), 1), "-3"},
        {MROUND(5, -2), "6"},
        {ROUND(D("2.345"), 2), "2.35"},
        {ROUND(-1250, -2), "-1300"},
        {ROUNDUP(D("-1.231"), 2), "-1.24"},
        {ROUNDUP(1234, -2), "1300"},
        {ROUNDUP(D("1200.5"), -2), "1200"},
        {ROUNDDOWN(D("1299.9"), -2), "1200"},
        {ROUNDDOWN(D("-1.239"), 2), "-1.23"},
        {ROUNDUP(0, 3), "0"},
    };
    for (const auto& [result, expected] : cases)
        EXPECT_EQ(result, D(expected)) << result.ToString() << " " << expected;
    EXPECT_THROW(CEILING(5, -1), ArgumentError);
    EXPECT_THROW(FLOOR(5, 0), ArithmeticError);
    // A sum of ints stays in 32 bits and wraps without an exception.
    EXPECT_EQ(SUM(std::vector{2147483647, 1}), -2147483648);
    EXPECT_EQ(SUM(std::vector{D("0.1"), D("0.2")}), D("0.3"));
}

}  // namespace
}  // namespace Velmora
