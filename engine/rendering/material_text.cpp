/*
 * Builds a material from a parsed text. The shader is looked up first, because the material is
 * created with it and its declared properties decide how the values are read. Unknown shaders,
 * entries and properties are reported through Fail on the text node concerned, and not passed
 * over.
 */
#include "engine/rendering/material_text.h"

#include "engine/assets/field_kinds.h"
#include "engine/graphics/material.h"

namespace Velmora {

namespace {

// Reads a list, a single number or a colour into four components. What a list leaves out stays 0:
// [1, 2] gives (1, 2, 0, 0).
Vector4 ReadValue(const TextNode& text) {
    Vector4 value(0);
    if (text.IsList()) {
        const auto& items = text.Items();
        if (items.size() > 4) text.Fail("four numbers at most can stand here");
        for (std::size_t i = 0; i < items.size(); ++i)
            value[static_cast<int>(i)] = static_cast<float>(items[i].AsNumber());
        return value;
    }
    // The first character tells numbers from colours: -0.5 and .5 are numbers, Teal goes to the
    // colour reader. The blank stands in for an empty word, on which front mustn't be called.
    const char first = text.Word().empty() ? ' ' : text.Word().front();
    if (std::isdigit(static_cast<unsigned char>(first)) || first == '-' || first == '.')
        return {static_cast<float>(text.AsNumber()), 0, 0, 0};
    Color color;
    FieldContext context;
    FieldKind<Color>::Read(color, text, context);
    return {color.r, color.g, color.b, color.a};
}

}  // namespace

std::shared_ptr<Material> ReadMaterial(const TextNode& text, std::string name, Assets& assets) {
    const TextNode& shader = text.Require("shader");
    const std::vector<std::string> shaders = Shader::Names();
    if (std::ranges::find(shaders, shader.Word()) == shaders.end())
        shader.Fail("there is no shader '" + shader.Word() + "'");
    auto material = std::make_shared<Material>(shader.Word(), std::move(name));
    for (const auto& [entry, content] : text.Entries()) {
        if (entry == "queue") {
            material->SetRenderQueue(static_cast<int>(content.AsInteger()));
        } else if (entry == "keywords") {
            for (const TextNode& keyword : content.Items()) material->EnableKeyword(keyword.Word());
        } else if (entry == "values") {
            for (const auto& [property, value] : content.Entries()) {
                const int id = ShaderPropertyId(property);
                const Shader::Property* declared = material->GetShader().FindProperty(id);
                if (!declared)
                    value.Fail("the shader '" + shader.Word() + "' has no property '" + property + "'");
                // The shader's declaration decides, not the look of the text: for a texture even a
                // word such as 12 is taken as the name of an asset.
                if (declared->isTexture)
                    material->SetTexture(id, assets.Get<Texture>(value.Word()));
                else
                    material->SetVector(id, ReadValue(value));
            }
        } else if (entry != "shader") {
            content.Fail("a material has no '" + entry + "'");
        }
    }
    return material;
}

}  // namespace Velmora
