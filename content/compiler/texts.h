#pragma once

#include <functional>
#include <map>
#include <string>

#include "content/compiler/book.h"
#include "content/compiler/compile.h"

namespace Velmora::Authoring {

struct CompiledTexts {
    std::map<std::string, std::string> files;  // "Full/English", "Minimal/French" and so on, as JSON
    Problems problems;
    Problems gaps;  // keys that a translation lacks or has too many; the game plays in spite of them
};

using HasLetter = std::function<bool(char32_t)>;

// Makes the game's language files from texts/LANGUAGE/*.yaml. What a language lacks it says in English, and
// English needs every text that the things of the game ask for.
CompiledTexts CompileTexts(const Sources& texts, const Book& book, const HasLetter& hasLetter);

}  // namespace Velmora::Authoring
