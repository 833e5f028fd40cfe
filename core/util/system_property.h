#pragma once

#include <string>

#include "engine/graphics/material_values.h"

namespace Velmora {

// A property that the engine knows by a number: its name can be written down anywhere, the number is looked
// up when it is first needed.
class SystemProperty {
public:
    explicit SystemProperty(std::string property) : name(std::move(property)) {}
    virtual ~SystemProperty() = default;

    const std::string& Name() const { return name; }
    int ID() const {
        if (nameID < 1) nameID = Resolve();
        return nameID;
    }

protected:
    virtual int Resolve() const = 0;

private:
    std::string name;
    mutable int nameID = -1;
};

class ShaderProperty : public SystemProperty {
public:
    using SystemProperty::SystemProperty;
    operator int() const { return ID(); }

protected:
    int Resolve() const override { return ShaderPropertyId(Name()); }
};

// A switch of shaders as its user wants it.
struct ShaderKeyword {
    ShaderKeyword(std::string_view name, bool startsEnabled = false) : name(name), enabled(startsEnabled) {}

    std::string name;
    bool enabled;

    bool operator==(const ShaderKeyword& other) const { return name == other.name; }
};

}  // namespace Velmora

template <>
struct std::hash<Velmora::ShaderKeyword> {
    std::size_t operator()(const Velmora::ShaderKeyword& keyword) const {
        return std::hash<std::string>()(keyword.name);
    }
};
