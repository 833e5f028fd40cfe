/*
 * Keeps a material's own values on top of the defaults that its shader declares. Each setter calls
 * Touch, which raises the version and logs properties unknown to the shader, and then stores the
 * value; reading a vector or colour tries the stored values first, then the shader's default, then
 * zero.
 */
#include "engine/graphics/material.h"

#include <set>

#include "engine/base/log.h"

namespace Velmora {

namespace {

constexpr std::string_view InstanceSuffix = "(Instance)";

}  // namespace

const Shader::Property* Shader::FindProperty(int id) const {
    const auto found = std::ranges::find(properties, id, &Property::id);
    return found == properties.end() ? nullptr : &*found;
}

// The queue is read through the shader pointer, which works because shader is declared before
// renderQueue in the class.
Material::Material(std::string_view shaderName, std::string name)
    : name(name.empty() ? std::string(shaderName) : std::move(name)),
      shader(&Shader::Find(shaderName)),
      renderQueue(shader->renderQueue) {}

// The copy shares its textures with this material but has its own table of values. An instance of
// an instance keeps its name, so the suffix doesn't pile up.
std::shared_ptr<Material> Material::MakeInstance() const {
    auto copy = std::make_shared<Material>(*this);
    if (!name.ends_with(InstanceSuffix)) copy->name = name + " " + std::string(InstanceSuffix);
    return copy;
}

void Material::SetFloat(int property, float value) {
    Touch(property);
    values.SetFloat(property, value);
}

void Material::SetVector(int property, const Vector4& value) {
    Touch(property);
    values.SetVector(property, value);
}

void Material::SetColor(int property, const Color& value) {
    Touch(property);
    values.SetColor(property, value);
}

void Material::SetTexture(int property, std::shared_ptr<Texture> texture) {
    Touch(property);
    values.SetTexture(property, std::move(texture));
}

Vector4 Material::GetVector(int property) const {
    if (values.Has(property)) return values.GetVector(property);
    const Shader::Property* declared = shader->FindProperty(property);
    return declared ? declared->value : Vector4(0);
}

Color Material::GetColor(int property) const {
    const Vector4 value = GetVector(property);
    return {value.x, value.y, value.z, value.w};
}

// Must run before the value is stored: afterwards values.Has would be true and an unknown property
// would go unreported.
void Material::Touch(int property) {
    ++version;
    if (shader->FindProperty(property) != nullptr || values.Has(property)) return;
    static std::set<std::pair<std::string, int>> reported;
    if (!reported.emplace(shader->name, property).second) return;
    WriteLog(LogSeverity::Error, "The shader " + shader->name + " of the material " + name +
                                     " has no property \"" + ShaderPropertyName(property) + "\"");
}

}  // namespace Velmora
