#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/maths/color.h"
#include "engine/maths/vector.h"

namespace Velmora {

class Texture;

// Shader properties and keywords are addressed by number, from 1 up; the same name always gives the same
// number within a run. Names are taken as they are and may hold blanks.
int ShaderPropertyId(std::string_view name);
const std::string& ShaderPropertyName(int id);

// Values of shader properties: those of a material, those that one renderer has for itself, or those that
// hold everywhere. Reading one that isn't there gives 0, clear black or no texture.
class MaterialValues {
public:
    void SetFloat(int property, float value) { Set(property, {value, 0, 0, 0}); }
    void SetVector(int property, const Vector4& value) { Set(property, value); }
    void SetColor(int property, const Color& value) { Set(property, {value.r, value.g, value.b, value.a}); }
    void SetTexture(int property, std::shared_ptr<Texture> texture);

    float GetFloat(int property) const { return GetVector(property).x; }
    Vector4 GetVector(int property) const;
    Color GetColor(int property) const;
    std::shared_ptr<Texture> GetTexture(int property) const;

    // The same by name, for places that run rarely.
    void SetFloat(std::string_view name, float value) { SetFloat(ShaderPropertyId(name), value); }
    void SetVector(std::string_view name, const Vector4& value) { SetVector(ShaderPropertyId(name), value); }
    void SetColor(std::string_view name, const Color& value) { SetColor(ShaderPropertyId(name), value); }
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture) {
        SetTexture(ShaderPropertyId(name), std::move(texture));
    }
    float GetFloat(std::string_view name) const { return GetFloat(ShaderPropertyId(name)); }
    Vector4 GetVector(std::string_view name) const { return GetVector(ShaderPropertyId(name)); }
    Color GetColor(std::string_view name) const { return GetColor(ShaderPropertyId(name)); }
    std::shared_ptr<Texture> GetTexture(std::string_view name) const {
        return GetTexture(ShaderPropertyId(name));
    }

    bool Has(int property) const { return Find(property) != nullptr; }
    bool Has(std::string_view name) const { return Has(ShaderPropertyId(name)); }
    bool IsEmpty() const { return entries.empty(); }
    void Clear() { entries.clear(); }

    struct Entry {
        int property;
        Vector4 value;
        std::shared_ptr<Texture> texture;
        bool operator==(const Entry&) const = default;
    };
    const Entry* Find(int property) const;
    const std::vector<Entry>& Entries() const { return entries; }  // by rising id

    bool operator==(const MaterialValues&) const = default;

private:
    Entry& Touch(int property);
    void Set(int property, const Vector4& value) { Touch(property).value = value; }

    std::vector<Entry> entries;
};

// Named switches of shaders.
class ShaderKeywords {
public:
    void Set(std::string_view keyword, bool enabled);
    void Enable(std::string_view keyword) { Set(keyword, true); }
    void Disable(std::string_view keyword) { Set(keyword, false); }
    bool IsEnabled(std::string_view keyword) const { return IsEnabled(ShaderPropertyId(keyword)); }
    bool IsEnabled(int keyword) const;

private:
    std::vector<int> enabled;  // by rising id
};

}  // namespace Velmora
