// compile_content TABLES NUMBERS OUTPUT   writes one container per table into the output folder
// compile_content TABLES NUMBERS OUTPUT SHIPPED
//                                         writes a text for the backend for each table that differs from the one in
//                                         the folder SHIPPED, the DatabaseBundle of the players' version
// compile_content TABLES NUMBERS          keeps the numbers of the things: adds new ones, drops old ones

#include <cstdio>
#include <exception>

#include "content/compiler/compile.h"
#include "content/compiler/tables.h"

using namespace Velmora;
using namespace Velmora::Authoring;

int main(int count, char** arguments) try {
    if (count < 3 || count > 5) {
        std::fprintf(stderr, "compile_content TABLES NUMBERS [OUTPUT [SHIPPED]]\n");
        return 2;
    }
    const Path numbers = arguments[2];
    const Sources tables = ReadSources(arguments[1]);
    Compiled compiled = Compile(tables, ReadFile(numbers));
    for (Problem& problem : CheckStore(tables, ReadSources(Path(arguments[1]).parent_path() / "store")))
        compiled.problems.push_back(std::move(problem));
    for (const Problem& problem : compiled.problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    if (!compiled.problems.empty()) return 1;

    if (count == 3) {
        WriteFile(numbers, compiled.numbers);
        return 0;
    }
    std::map<std::string, std::string> files;
    if (count == 4) {
        for (const auto& [table, bytes] : compiled.containers) files[table + ".bytes"] = bytes;
    } else {
        std::map<std::string, std::string> shipped;
        for (const Path& file : ListFiles(arguments[4], "*.bytes"))
            shipped[file.stem().string()] = ReadFile(file);
        if (shipped.empty()) throw ArgumentError(std::string(arguments[4]) + " holds no tables");
        for (const auto& [table, text] : MakeLiveTables(compiled.containers, shipped))
            files[table + ".txt"] = text;
    }
    const Path output = arguments[3];
    DeleteFolder(output);
    CreateFolder(output);
    for (const auto& [name, content] : files) WriteFile(output / name, content);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
