#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/graphics/canvas_batch.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

class Description;
class Font;
class TextNode;

// How a kind of text looks wherever it is used. They are authored in one place,
// content/assets/Interface/Text.styles.yaml; labels name one.
struct LabelStyle {
    std::string font = "Fredoka-Medium";
    float size = 22;
    float lineHeight = 1;  // in units of the font's own
    TextStyle letters{.color = Palette::Ink};

    static void Describe(Description& style);
};

// Part of the application. What is missing is logged once; a stand-in is shown.
class LabelStyles {
public:
    std::shared_ptr<const LabelStyle> Find(std::string_view name);
    std::shared_ptr<Font> FindFont(const std::string& name);

    static const std::shared_ptr<const LabelStyle>& Plain();  // of labels that name none

private:
    void Read();
    void ReadStyle(const std::string& name, const TextNode& values);
    std::unordered_map<std::string, std::shared_ptr<const LabelStyle>> styles;
    std::unordered_map<std::string, std::shared_ptr<Font>> fonts;
    bool isRead = false;
};

}  // namespace Velmora
