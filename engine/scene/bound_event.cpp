/*
 * Turns calls written in a scene into a target, an operation and a constant, and runs them. Read
 * resolves all names once, with ReadConstant choosing the constant's form by the operation's
 * argument type, so that running a call needs no search. When a tree is cloned, Remap redirects
 * the target and an object constant to the copies.
 */
#include "engine/scene/bound_event.h"

namespace Velmora {

void BoundCall::operator()() const {
    // Without a target the call does nothing. The operation needs no check of its own, as a Read
    // that succeeds has set both.
    if (target) operation->call(*target, constant);
}

Constant ReadConstant(const TextNode* text, const Operation& operation, const TextNode& call,
                      FieldContext& context) {
    const Type* wanted = operation.argument;
    if (!wanted) {
        if (text) text->Fail("'" + operation.name + "' takes no argument");
        return {};
    }
    if (!text) call.Fail("'" + operation.name + "' needs an argument: write { call: ..., with: ... }");
    // A pointer and a Ref argument are both kept as a Ref, the one object form that Remap looks
    // for.
    if (wanted == &TypeOf<SceneObject*>() || wanted == &TypeOf<Ref<SceneObject>>()) {
        return Ref<SceneObject>(&Detail::ObjectAt(text->Word(), *text, context));
    }
    if (wanted == &TypeOf<bool>()) return text->AsBool();
    if (wanted == &TypeOf<float>() || wanted == &TypeOf<double>()) return text->AsNumber();
    if (wanted == &TypeOf<std::string>() || wanted == &TypeOf<std::string_view>()) return text->Word();
    return text->AsInteger();
}

void FieldKind<BoundCall>::Read(BoundCall& value, const TextNode& text, FieldContext& context) {
    const TextNode& call = text.HasEntries() ? text.Require("call") : text;
    const std::string& word = call.Word();
    const auto dot = word.rfind('.');
    // Searches leftwards from the last dot. In ".:Counter.Add" the dot is at 9 and the colon at 1,
    // which gives the path ".", the class "Counter" of 7 letters and the operation "Add".
    const auto colon = word.rfind(':', dot);
    if (dot == std::string::npos || colon == std::string::npos || dot < colon) {
        call.Fail("'" + word + "' is no call; write \"path:Class.Operation\"");
    }
    const std::string className = word.substr(colon + 1, dot - colon - 1);
    const std::string operationName = word.substr(dot + 1);

    const SceneObject& object = Detail::ObjectAt(word.substr(0, colon), call, context);
    const ComponentType* type = FindComponentType(className);
    if (!type) call.Fail("there is no component class '" + className + "'");
    for (const Ref<Component>& component : object.Components()) {
        // The class must match exactly, a subclass doesn't count, and the first match wins.
        if (!value.target && &component->ClassType() == type) value.target = component;
    }
    if (!value.target) call.Fail("'" + object.Path() + "' has no " + className);
    value.operation = type->GetDescription().FindOperation(operationName);
    if (!value.operation) call.Fail(className + " has no operation '" + operationName + "'");
    // The short form has no "with", so an operation that needs an argument fails in ReadConstant.
    value.constant =
        ReadConstant(text.HasEntries() ? text.Find("with") : nullptr, *value.operation, call, context);
}

std::string FieldKind<BoundCall>::Write(const BoundCall& value) {
    if (!value.target) return "none";
    return value.target->Object().Path() + ":" + std::string(value.target->ClassType().Name()) + "." +
           value.operation->name;
}

void FieldKind<BoundCall>::Remap(BoundCall& value, const CloneMap& copies) {
    FieldKind<Ref<Component>>::Remap(value.target, copies);
    if (auto* object = std::get_if<Ref<SceneObject>>(&value.constant))
        FieldKind<Ref<SceneObject>>::Remap(*object, copies);
}

}  // namespace Velmora
