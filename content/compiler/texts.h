#pragma once

#include <map>
#include <string>

#include "content/compiler/book.h"
#include "content/compiler/compile.h"

namespace Velmora::Authoring {

struct CompiledTexts {
    std::map<std::string, std::string> files;  // "Full/English", "Minimal/French" and so on, as JSON
    Problems problems;
};

// Makes the game's language files from texts/LANGUAGE/*.yaml. What a language lacks it says in English, and
// English needs every text that the things of the game ask for.
CompiledTexts CompileTexts(const Sources& texts, const Book& book);

}  // namespace Velmora::Authoring
