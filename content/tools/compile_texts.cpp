// compile_texts TEXTS TABLES OUTPUT   writes the language files of the game: Full/English.json and so on

#include <cstdio>
#include <exception>
#include <fstream>

#include "content/compiler/texts.h"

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
        const std::filesystem::path path = std::filesystem::path(arguments[3]) / (name + ".json");
        std::filesystem::create_directories(path.parent_path());
        std::ofstream file(path);
        file << text;
        file.close();
        if (!file) throw std::runtime_error("Can't write " + path.string());
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
