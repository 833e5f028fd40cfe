/*
 * Turns the texts of the .yaml files into a book, checks it, and fills the tables of the game from
 * it. Compile goes on after a problem so that one run can report many of them; only thing numbers
 * that can't be used end it early. CheckStore is a separate way in, which holds the store's files
 * against the same book.
 */
#include "content/compiler/compile.h"

#include <algorithm>

#include "content/compiler/book.h"
#include "content/compiler/checks/checks.h"
#include "content/compiler/numbers.h"
#include "content/compiler/tables.h"

namespace Velmora::Authoring {

Sources ReadSources(const Path& folder) {
    Sources sources;
    for (const Path& file : ListFiles(folder, "*.yaml", Search::AllBelow))
        sources[file.string()] = ReadFile(file);
    return sources;
}

Book ReadBook(const Sources& tables, Problems& problems) {
    Book book;
    std::vector<Node> files;
    for (const auto& [file, text] : tables) files.push_back(ReadNode(file, text, problems));
    // Kinds are read from all files before any thing is, so a thing may use a kind that stands in
    // a later file.
    for (const Node& file : files) book.kinds.Read(file, problems);
    for (const Node& file : files) book.Read(file, problems);
    return book;
}

Problems CheckStore(const Sources& tables, const Sources& store) {
    Problems ofTables, problems;
    std::map<std::string, Node> storeTables;
    for (const auto& [file, text] : store)
        storeTables[Path(file).stem().string()] = ReadNode(file, text, problems);
    // Problems of the tables themselves go to ofTables and are dropped; the caller gets only those
    // of the store.
    CheckCapsules(ReadBook(tables, ofTables), storeTables, problems);
    return problems;
}

Compiled Compile(const Sources& sources, const std::string& numbers, Audience audience) {
    Compiled result;
    const Book book = ReadBook(sources, result.problems);
    Check(book, result.problems);
    if (audience == Audience::Players) {
        CheckStories(book, result.problems);
        CheckLevelUnlocks(book, result.problems);
    }

    std::vector<std::string> ids;
    for (const Thing& thing : book.things) ids.push_back(thing.id);
    ThingNumbers things;
    try {
        things = ThingNumbers(numbers);
        things.Arrange(ids);
    } catch (const ArgumentError& error) {
        // Without numbers no row can get its Guid, so this returns with containers and numbers
        // still empty.
        result.problems.push_back({{"numbers.txt", 1}, error.what()});
        return result;
    }
    result.numbers = things.Text();

    Tables tables;
    for (const Thing& thing : book.things) {
        std::map<std::string, int> counts;
        // Rows are counted from 0 for each type within a thing: rows of types A, A and B get 0, 1
        // and 0. A new row in the middle therefore shifts the count of the later ones of its type.
        for (const Row& row : thing.rows)
            tables.Add(thing, row, things.Guid(thing.id, counts[row.type]++), result.problems);
    }
    result.containers = tables.Containers();

    // A stable sort keeps problems of the same line in the order in which they were found.
    std::ranges::stable_sort(result.problems, {}, [](const Problem& problem) {
        return std::pair(problem.place.file, problem.place.line);
    });
    return result;
}

}  // namespace Velmora::Authoring
