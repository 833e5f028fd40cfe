#pragma once

#include <string>
#include <string_view>

// Texts are UTF-8. These look at their characters.
namespace Velmora {

// The next character, which is taken off the front of the text. Broken bytes read as U+FFFD.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

int CharacterCount(std::string_view text);
int Utf16Length(std::string_view text);  // as stored lengths count it: twice for characters beyond U+FFFF

}  // namespace Velmora
