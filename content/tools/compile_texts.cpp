// compile_texts CONTENT OUTPUT   writes the language files of the game: Full/English.json and so on
// compile_texts CONTENT          writes nothing, and fails unless every language has exactly the English keys

#include <cstdio>
#include <exception>

#include "content/compiler/texts.h"
#include "engine/graphics/font.h"

using namespace Velmora;
using namespace Velmora::Authoring;

static bool Tell(const Problems& problems) {
    for (const Problem& problem : problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    return !problems.empty();
}

int main(int count, char** arguments) try {
    if (count != 2 && count != 3) {
        std::fprintf(stderr, "compile_texts CONTENT [OUTPUT]\n");
        return 2;
    }
    const Path content = arguments[1];
    // The fall-back font doesn't count: its letters stand out among the others.
    const auto bold = Font::Load((content / "fonts/Fredoka-SemiBold.ttf").string());
    const auto medium = Font::Load((content / "fonts/Fredoka-Medium.ttf").string());
    const auto hasLetter = [&](char32_t letter) { return bold->Has(letter) && medium->Has(letter); };

    Problems ofTables;  // told when the tables are compiled
    const CompiledTexts compiled = CompileTexts(
        ReadSources(content / "texts"), ReadBook(ReadSources(content / "tables"), ofTables), hasLetter);
    if (Tell(compiled.problems)) return 1;
    if (count == 2) return Tell(compiled.gaps) ? 1 : 0;

    for (const auto& [name, text] : compiled.files) {
        const Path path = Path(arguments[2]) / (name + ".json");
        CreateFolder(path.parent_path());
        WriteFile(path, text);
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
