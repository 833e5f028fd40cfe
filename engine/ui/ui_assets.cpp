#include "engine/ui/ui_assets.h"

#include "engine/assets/assets.h"
#include "engine/files/files.h"
#include "engine/graphics/font.h"
#include "engine/graphics/texture.h"

namespace Velmora {

void AddUiAssets(Assets& assets, const std::filesystem::path& fontFolder) {
    assets.AddRoot(fontFolder);
    assets.AddKind<Font>({".ttf"}, [](const std::string& path) { return Font::Load(path); });
    assets.AddKind<Texture>({".png"}, [](const std::string& path) { return Texture::Load(path); });
    assets.AddKind<Sprite>({".png"}, [](const std::string& path) {
        return std::make_shared<Sprite>(Sprite::Whole(Texture::Load(path)));
    });
    assets.AddKind<LabelStyleSheet>({".styles.yaml"}, [](const std::string& path) {
        return std::make_shared<LabelStyleSheet>(LabelStyleSheet{TextNode::Parse(ReadFile(path), path)});
    });
}

}  // namespace Velmora
