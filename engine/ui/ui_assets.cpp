/*
 * Teaches the assets to load fonts, textures, sprites and style sheets by the ending of their
 * files.
 */
#include "engine/ui/ui_assets.h"

#include "engine/assets/authored_kind.h"
#include "engine/graphics/font.h"
#include "engine/graphics/texture.h"

namespace Velmora {

void AddUiAssets(Assets& assets, const std::filesystem::path& fontFolder) {
    assets.AddRoot(fontFolder);
    assets.AddKind<Font>({".ttf"}, [](const std::string& path) { return Font::Load(path); });
    assets.AddKind<Texture>({".png"}, [](const std::string& path) { return Texture::Load(path); });
    // The same ending as for textures: the type asked for decides. The sprite covers the whole
    // picture.
    assets.AddKind<Sprite>({".png"}, [](const std::string& path) {
        return std::make_shared<Sprite>(Sprite::Whole(Texture::Load(path)));
    });
    // Keeps the parsed text as it is; no style is read here.
    AddAuthoredKind<LabelStyleSheet>(assets, ".styles.yaml", [](const TextNode& text, const std::string&) {
        return std::make_shared<LabelStyleSheet>(LabelStyleSheet{text});
    });
}

}  // namespace Velmora
