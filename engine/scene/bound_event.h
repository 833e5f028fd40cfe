#pragma once

#include "engine/base/event.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

// A call written down in a scene: an operation of a component, with a constant or without.
struct BoundCall {
    Ref<Component> target;
    const Operation* operation = nullptr;
    Constant constant;

    void operator()() const;
};

// The constant of a call as its operation wants it; `text` is nullptr when there is none.
Constant ReadConstant(const TextNode* text, const Operation& operation, const TextNode& call,
                      FieldContext& context);

// An event to which scenes can bind calls. They run before the handlers that code adds.
//
//   clicked: [ "../Panel:ShopView.Open", { call: ".:Counter.Add", with: 5 } ]
//
// A call is written as path, colon, component class, dot, operation.
template <class... Arguments>
class BoundEvent : public Event<Arguments...> {
public:
    std::vector<BoundCall> calls;

    void operator()(Arguments... arguments) const {
        if (!calls.empty()) {
            const auto snapshot = calls;
            for (const BoundCall& call : snapshot) Guard("authored call", call);
        }
        Event<Arguments...>::operator()(arguments...);
    }
};

template <>
struct FieldKind<BoundCall> {
    static void Read(BoundCall& value, const TextNode& text, FieldContext& context);
    static std::string Write(const BoundCall& value);
    static void Remap(BoundCall& value, const CloneMap& copies);
};

template <class... Arguments>
struct FieldKind<BoundEvent<Arguments...>> {
    using Value = BoundEvent<Arguments...>;
    static void Read(Value& value, const TextNode& text, FieldContext& context) {
        value.calls.clear();
        for (const TextNode& call : text.OneOrMany())
            FieldKind<BoundCall>::Read(value.calls.emplace_back(), call, context);
    }
    static std::string Write(const Value& value) {
        return FieldKind<std::vector<BoundCall>>::Write(value.calls);
    }
    static void Remap(Value& value, const CloneMap& copies) {
        FieldKind<std::vector<BoundCall>>::Remap(value.calls, copies);
    }
};

}  // namespace Velmora
