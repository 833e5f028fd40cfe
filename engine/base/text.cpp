/*
 * Reads and writes UTF-8 one character at a time. Both counting functions run on TakeCharacter,
 * which takes at least one byte per call, so they end on broken input too and count each broken
 * piece as one.
 */
#include "engine/base/text.h"

namespace Velmora {

// The text must not be empty, since its first byte is read unchecked.
char32_t TakeCharacter(std::string_view& text) {
    constexpr char32_t broken = 0xFFFD;
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};  // by how many bytes follow the first
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;
    if (first < 0xC0 || first > 0xF7) return broken;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // Keeps the first byte's payload: five bits with one byte to follow, four with two, three with
    // three.
    char32_t character = first & (0x3Fu >> more);
    for (int i = 0; i < more; i++) {
        // The byte that doesn't fit stays in the text and starts the next character.
        if (text.empty() || (text.front() & 0xC0) != 0x80) return broken;
        character = character << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    const bool isSurrogate = character >= 0xD800 && character < 0xE000;
    return character < smallest[more] || character > 0x10FFFF || isSurrogate ? broken : character;
}

void AppendCharacter(std::string& text, char32_t character) {
    const auto rest = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        rest(0);
    } else if (character < 0x10000) {
        // U+20AC becomes E2 82 AC: its top four bits go here, then six and six.
        text += static_cast<char>(0xE0 | character >> 12);
        rest(6), rest(0);
    } else {
        text += static_cast<char>(0xF0 | character >> 18);
        rest(12), rest(6), rest(0);
    }
}

int CharacterCount(std::string_view text) {
    int count = 0;
    for (; !text.empty(); count++) TakeCharacter(text);
    return count;
}

int Utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += TakeCharacter(text) >= 0x10000 ? 2 : 1;
    return length;
}

}  // namespace Velmora
