/*
 * Remembers in one preference which texts were shown, as keys with blanks between them. Next sorts
 * the list by that memory, notes the first key as the latest and returns it.
 */
#include "services/localization/text_turns.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "core/text/string_extensions.h"
#include "engine/app/application.h"
#include "engine/files/preferences.h"

namespace Velmora {

namespace {

constexpr const char* ShownKey = "ShownTexts";  // the latest comes last

std::vector<std::string> Shown() {
    std::istringstream text(Application::Current().Get<Preferences>().GetText(ShownKey));
    return {std::istream_iterator<std::string>(text), {}};
}

}  // namespace

void TextTurns::Sort(std::vector<std::string>& keys) {
    const std::vector<std::string> shown = Shown();
    // A key that was never shown gets -1, ahead of every position. The stable sort keeps such keys
    // in the caller's order.
    std::ranges::stable_sort(keys, {}, [&](const std::string& key) {
        const auto turn = std::ranges::find(shown, key);
        return turn == shown.end() ? -1 : turn - shown.begin();
    });
}

void TextTurns::Note(const std::string& key) {
    std::vector<std::string> shown = Shown();
    // The old entry goes first, so that each key is listed once.
    std::erase(shown, key);
    shown.push_back(key);
    // They are written when the player leaves.
    Application::Current().Get<Preferences>().SetText(ShownKey, StringExtensions::Concatenate(shown, " "));
}

std::string TextTurns::Next(std::vector<std::string> keys) {
    Sort(keys);
    Note(keys.at(0));
    return keys[0];
}

}  // namespace Velmora
