// pack_store_tables SOURCE TARGET: checks each NAME.yaml of a folder and turns it into the file NAME.json that the
// store's database reads: JSON, packed, in an envelope. See docs/store.md.
#include <iostream>

#include "data/packing/packed_text.h"
#include "engine/files/files.h"
#include "store/database/json.h"
#include "store/database/table_check.h"

using namespace Velmora;

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: pack_store_tables SOURCE TARGET\n";
        return 2;
    }
    const Path source = arguments[1], target = arguments[2];
    try {
        const Application application;
        const AuthoredTables tables = ReadAuthoredTables(source);
        const std::vector<std::string> faults = CheckStoreTables(tables);
        for (const std::string& fault : faults) std::cerr << "error: " << fault << "\n";
        if (!faults.empty()) return 1;

        CreateFolder(target);
        for (const Path& old : ListFiles(target)) {
            if (!tables.contains(old.stem().string())) DeleteFile(old);
        }
        for (const auto& [name, text] : tables)
            WriteFile(target / (name + ".json"), PutInEnvelope(PackText(TextNodeToJson(text))));
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << "\n";
        return 1;
    }
}
