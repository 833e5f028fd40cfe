/*
 * Damages level texts at random and feeds them to a reader that has to cope with them. Each round
 * FuzzJson takes a fresh copy, lets Damage change it one to three times and passes it on; an
 * exception fails the test and prints the damaged text.
 */
#include "features/minigames/tests/level_checks.h"

#include <chrono>

#include "engine/files/files.h"
#include "engine/maths/random.h"

namespace Velmora {

namespace {

// Most damage leaves the text valid JSON, so that it reaches the checks behind the parser.
void Damage(std::string& json, Random& random) {
    static const std::string values[] = {
        "-1",  "0",     "1",    "2",   "3",  "4",  "5",    "6",    "7",          "11",          "24",  "36",
        "255", "99999", "1e30", "0.5", "[]", "{}", "null", "\"\"", "2147483647", "-2147483648", "true"};
    const auto any = [&](std::size_t count) { return random.Range(0, static_cast<int>(count)); };
    if (json.empty()) return;
    const std::size_t at = any(json.size()), npos = std::string::npos;
    const int kind = any(20);
    if (kind < 11) {  // another value for a number
        // A search from npos finds npos again, so the one check below covers both. The digits are
        // replaced, while a minus sign before them stays.
        const std::size_t from = json.find_first_of("0123456789", json.find_first_of(":[,", at));
        if (from != npos)
            json.replace(from, json.find_first_not_of("0123456789.", from) - from,
                         values[any(std::size(values))]);
    } else if (kind < 16) {  // a piece between two commas is lost or doubled
        const std::size_t from = json.find(',', at);
        if (from == npos) return;
        // In {"a":1,"b":2} the piece is ,"b":2 without the closing brace. An object right after
        // the comma is taken whole.
        const std::size_t end =
            json[from + 1] == '{' ? json.find('}', from) : json.find_first_of(",}]", from + 1) - 1;
        if (end >= json.size()) return;
        const std::string piece = json.substr(from, end + 1 - from);
        json.replace(from, piece.size(), kind < 14 ? "" : piece + piece);
    } else if (kind < 19) {  // a letter within a text
        const std::size_t from = json.find(":\"", at);
        if (from == npos || json.find('"', from + 2) == npos) return;
        const std::size_t length = json.find('"', from + 2) - from - 2;
        // Takes out one letter or none and puts in one or none, so the text can shrink, grow or
        // stay as it is.
        if (length > 0) json.replace(from + 2 + any(length), any(2), any(2), "ABCxo.9?"[any(8)]);
    } else {
        json[at] = static_cast<char>(any(256));
    }
}

}  // namespace

std::string ShippedLevelText(const std::string& game) {
    return ReadFile("content/assets/Minigames/" + game + ".json");
}

void FuzzJson(const std::string& json, const std::function<void(const std::string&)>& read) {
    using Clock = std::chrono::steady_clock;
    // Without the variable the end is now, so the 300 rounds decide; with it they are the least.
    const auto end = Clock::now() + std::chrono::seconds(std::getenv("VELMORA_LONG_TESTS") ? 30 : 0);
    // A fixed seed gives the same sequence of damage on each run.
    Random random(1);
    for (int round = 0; round < 300 || Clock::now() < end; ++round) {
        std::string damaged = json;
        for (int count = random.Range(1, 4); count > 0; --count) Damage(damaged, random);
        ASSERT_NO_THROW(read(damaged)) << damaged;
    }
}

}  // namespace Velmora
