#pragma once

#include "engine/scene/component_type.h"
#include "engine/scene/field_kinds.h"

// A component's members by name: those that its Describe function lists. Values travel as a scene would write
// them. A field that isn't there is a KeyError.
namespace Velmora::ReflectionUtils {

inline const Field& GetMember(const Component& instance, std::string_view name) {
    const Field* field = instance.ClassType().GetDescription().FindField(name);
    if (!field)
        throw KeyError(std::string(instance.ClassType().Name()) + " has no member " + std::string(name));
    return *field;
}

inline std::vector<std::string> GetMembers(const ComponentType& type) {
    std::vector<std::string> names;
    for (const auto& field : type.GetDescription().Fields()) names.push_back(field->Name());
    return names;
}

inline std::string GetMemberValue(std::string_view name, const Component& instance) {
    return GetMember(instance, name).Write(&instance);
}

inline void SetMemberValue(std::string_view name, Component& instance, const std::string& value) {
    FieldContext context{.object = &instance.Object()};
    GetMember(instance, name).Read(&instance, TextNode::Parse(value, name), context);
}

// One that isn't there is not called.
inline void CallMethod(std::string_view methodName, Component& instance, const Constant& parameter = {}) {
    if (const Operation* method = instance.ClassType().GetDescription().FindOperation(methodName))
        method->call(instance, parameter);
}

}  // namespace Velmora::ReflectionUtils
