#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/graphics/material_values.h"

namespace Velmora {

enum class BlendMode { Opaque, Transparent, Additive };

// How surfaces are drawn. The shaders come with the engine (shaders.cpp); materials choose one by name.
struct Shader {
    struct Property {
        std::string name;
        Vector4 value{0, 0, 0, 0};
        bool perRenderer = false;  // may differ between things that are drawn together; four at most
        bool isTexture = false;
        int id = 0;
    };

    std::string name;
    BlendMode blend = BlendMode::Opaque;
    int renderQueue = 2000;
    bool isLit = false;        // takes light and shadows
    bool isInterface = false;  // for canvases, not for meshes
    bool testsDepth = true;
    bool bothSides = false;
    bool hidesItself = false;  // clear, but shows only its nearest surface
    bool hasPattern = false;   // finer than the triangles that show it
    bool movesByItself = false;
    std::vector<Property> properties;
    std::vector<std::string> keywords;
    std::string code;  // GLSL, see shaders.cpp

    const Property* FindProperty(int id) const;

    // An unknown name is logged and gives "Missing", which is loud pink.
    static const Shader& Find(std::string_view name);
    static std::vector<std::string> Names();
};

// A shader with values for its properties. Things share materials; who wants other values for itself makes a
// private copy, or gives its renderer values of its own.
class Material : public Tracked {
public:
    explicit Material(std::string_view shaderName, std::string name = {});

    std::shared_ptr<Material> MakeInstance() const;  // named "... (Instance)"

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }
    const Shader& GetShader() const { return *shader; }

    // Lower queues are drawn first: 1000 background, 2000 opaque, 3000 transparent. The shader's own by
    // default.
    int RenderQueue() const { return renderQueue; }
    void SetRenderQueue(int queue) { renderQueue = queue; }

    // Writing a property that the shader doesn't have keeps the value and is logged, once per shader and
    // name.
    void SetFloat(int property, float value);
    void SetVector(int property, const Vector4& value);
    void SetColor(int property, const Color& value);
    void SetTexture(int property, std::shared_ptr<Texture> texture);
    void SetFloat(std::string_view name, float value) { SetFloat(ShaderPropertyId(name), value); }
    void SetVector(std::string_view name, const Vector4& value) { SetVector(ShaderPropertyId(name), value); }
    void SetColor(std::string_view name, const Color& value) { SetColor(ShaderPropertyId(name), value); }
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture) {
        SetTexture(ShaderPropertyId(name), std::move(texture));
    }

    // What was set, or else the shader's default.
    float GetFloat(int property) const { return GetVector(property).x; }
    Vector4 GetVector(int property) const;
    Color GetColor(int property) const;
    std::shared_ptr<Texture> GetTexture(int property) const { return values.GetTexture(property); }
    float GetFloat(std::string_view name) const { return GetFloat(ShaderPropertyId(name)); }
    Vector4 GetVector(std::string_view name) const { return GetVector(ShaderPropertyId(name)); }
    Color GetColor(std::string_view name) const { return GetColor(ShaderPropertyId(name)); }
    std::shared_ptr<Texture> GetTexture(std::string_view name) const {
        return GetTexture(ShaderPropertyId(name));
    }
    bool HasProperty(std::string_view name) const {
        return shader->FindProperty(ShaderPropertyId(name)) != nullptr;
    }

    ShaderKeywords& Keywords() { return keywords; }
    const ShaderKeywords& Keywords() const { return keywords; }
    void EnableKeyword(std::string_view keyword) { keywords.Enable(keyword); }
    void DisableKeyword(std::string_view keyword) { keywords.Disable(keyword); }
    bool IsKeywordEnabled(std::string_view keyword) const { return keywords.IsEnabled(keyword); }

    const MaterialValues& Values() const { return values; }
    std::uint32_t Version() const { return version; }  // goes up with every written value

private:
    void Touch(int property);

    std::string name;
    const Shader* shader;
    int renderQueue;
    MaterialValues values;
    ShaderKeywords keywords;
    std::uint32_t version = 0;
};

}  // namespace Velmora
