// Compiles the content tables: compile_content TABLES NUMBERS OUTPUT
//
// Writes one container per table into the output folder and keeps the numbers of the things up to date.

#include <cstdio>
#include <exception>
#include <fstream>
#include <iterator>

#include "content/compiler/compile.h"

using namespace Velmora::Authoring;
namespace fs = std::filesystem;

static std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

static void WriteFile(const fs::path& path, const std::string& bytes) {
    if (fs::exists(path) && ReadFile(path) == bytes) return;
    std::ofstream file(path, std::ios::binary);
    file << bytes;
    file.close();
    if (!file) throw std::runtime_error("Can't write " + path.string());
}

static int Run(const fs::path& tables, const fs::path& numbers, const fs::path& output) {
    const Compiled compiled = Compile(ReadSources(tables), ReadFile(numbers));
    for (const Problem& problem : compiled.problems) std::fprintf(stderr, "%s\n", problem.ToString().c_str());
    if (!compiled.problems.empty()) return 1;

    WriteFile(numbers, compiled.numbers);
    fs::remove_all(output);
    fs::create_directories(output);
    for (const auto& [table, bytes] : compiled.containers) WriteFile(output / (table + ".bytes"), bytes);
    return 0;
}

int main(int count, char** arguments) try {
    if (count != 4) {
        std::fprintf(stderr, "compile_content TABLES NUMBERS OUTPUT\n");
        return 2;
    }
    return Run(arguments[1], arguments[2], arguments[3]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
