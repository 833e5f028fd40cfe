/*
 * Registers .json and .txt files with Assets, each loaded as a TextAsset holding its unparsed
 * content.
 */
#include "engine/assets/text_asset.h"

#include "engine/assets/assets.h"
#include "engine/files/files.h"

namespace Velmora {

void AddTextKind(Assets& assets) {
    assets.AddKind<TextAsset>({".json", ".txt"}, [](const std::string& path) {
        return std::make_shared<TextAsset>(TextAsset{ReadFile(path)});
    });
}

}  // namespace Velmora
