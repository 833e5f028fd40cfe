// compile_content TABLES NUMBERS OUTPUT   writes one container per table into the output folder
// compile_content TABLES NUMBERS          keeps the numbers of the things: adds new ones, drops old ones

#include <cstdio>
#include <exception>

#include "content/compiler/compile.h"

using namespace Velmora;
using namespace Velmora::Authoring;

int main(int count, char** arguments) try {
    if (count != 3 && count != 4) {
        std::fprintf(stderr, "compile_content TABLES NUMBERS [OUTPUT]\n");
        return 2;
    }
    const Path numbers = arguments[2];
    const Compiled compiled = Compile(ReadSources(arguments[1]), ReadFile(numbers));
    for (const Problem& problem : compiled.problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    if (!compiled.problems.empty()) return 1;

    if (count == 3) {
        WriteFile(numbers, compiled.numbers);
        return 0;
    }
    const Path output = arguments[3];
    DeleteFolder(output);
    CreateFolder(output);
    for (const auto& [table, bytes] : compiled.containers) WriteFile(output / (table + ".bytes"), bytes);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
