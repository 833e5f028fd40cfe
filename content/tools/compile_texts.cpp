// compile_texts TEXTS TABLES OUTPUT   writes the language files of the game: Full/English.json and so on

#include <cstdio>
#include <exception>

#include "content/compiler/texts.h"

using namespace Velmora;
using namespace Velmora::Authoring;

int main(int count, char** arguments) try {
    if (count != 4) {
        std::fprintf(stderr, "compile_texts TEXTS TABLES OUTPUT\n");
        return 2;
    }
    Problems ofTables;  // told when the tables are compiled
    const CompiledTexts compiled =
        CompileTexts(ReadSources(arguments[1]), ReadBook(ReadSources(arguments[2]), ofTables));
    for (const Problem& problem : compiled.problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    if (!compiled.problems.empty()) return 1;

    for (const auto& [name, text] : compiled.files) {
        const Path path = Path(arguments[3]) / (name + ".json");
        CreateFolder(path.parent_path());
        WriteFile(path, text);
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
