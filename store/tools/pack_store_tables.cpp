// pack_store_tables SOURCE TARGET: turns each NAME.yaml of a folder into the file NAME.json that the store's
// database reads: JSON, packed, in an envelope. See docs/store_framework.md.
#include <iostream>

#include "data/packing/packed_text.h"
#include "engine/files/files.h"
#include "store/framework/json.h"

using namespace Velmora;

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: pack_store_tables SOURCE TARGET\n";
        return 2;
    }
    const Path source = arguments[1], target = arguments[2];
    try {
        DeleteFolder(target);
        CreateFolder(target);
        for (const Path& file : ListFiles(source, "*.yaml")) {
            const TextNode text = TextNode::Parse(ReadFile(file), file.string());
            WriteFile(target / file.stem().concat(".json"), PutInEnvelope(PackText(TextNodeToJson(text))));
        }
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << "\n";
        return 1;
    }
}
