/*
 * Binds typed values to the untyped Field interface. FieldKind holds the text rules of one type,
 * while MemberField, PropertyField and IncludedField reach a value inside its owner and hand it to
 * those rules. The templates of Description choose the adapter when a class is described;
 * afterwards owners travel as void pointers, and OwnerAs restores the class. Lists, arrays and
 * records call the FieldKind of their parts, so nested values need no code of their own. After a
 * copy, Remap takes the same route to redirect references.
 */
#pragma once

// How values of each kind are read from files, written for people, and moved from a template to its copy.
// Only files that define a Describe function need this header.
//
// A new kind is a specialisation of FieldKind with Read and Write, and Remap if it holds references:
//
//   template <>
//   struct FieldKind<UniqueId> {
//       static void Read(UniqueId& value, const TextNode& text, FieldContext& context);
//       static std::string Write(const UniqueId& value);
//   };

#include <array>
#include <optional>

#include "engine/base/enum.h"
#include "engine/maths/color.h"
#include "engine/maths/shapes.h"
#include "engine/scene/component_type.h"
#include "engine/scene/description.h"
#include "engine/scene/numbers.h"
#include "engine/scene/scene_object.h"
#include "engine/text/text_node.h"

namespace Velmora {

// Declared without a body, so describing a field of an unsupported type fails to compile instead
// of failing while a file is read.
template <class T>
struct FieldKind;

namespace Detail {

// A component class can satisfy this too, which is why the places that mean records also exclude
// classes derived from Component.
template <class T>
concept HasDescription = requires(Description& description) { T::Describe(description); };

// Remap is optional for a kind. Where it is missing, RemapValue compiles to nothing and the copied
// value stays as it is.
template <class T>
concept CanRemap = requires(T& value, const CloneMap& copies) { FieldKind<T>::Remap(value, copies); };

template <class T>
void RemapValue(T& value, const CloneMap& copies) {
    if constexpr (CanRemap<T>) FieldKind<T>::Remap(value, copies);
}

// The object that a path names, seen from the one that holds the field. "/House/Door" begins with a root.
SceneObject& ObjectAt(std::string_view path, const TextNode& text, const FieldContext& context);
std::string WriteNumber(double value);
void ReadNumbers(const TextNode& text, float* values, int count);
std::string WriteNumbers(const float* values, int count);
std::string WriteJsonNumber(double value);
std::string WriteJsonNumber(float value);

// The ItemsOf overloads give ToJson one way to walk through vectors, arrays and glm vectors. A
// type without an overload fails the requires test there and falls through to the later branches.
template <class T>
const std::vector<T>& ItemsOf(const std::vector<T>& values) {
    return values;
}
template <class T, std::size_t Size>
const std::array<T, Size>& ItemsOf(const std::array<T, Size>& values) {
    return values;
}
template <int Size, class T>
std::span<const T> ItemsOf(const glm::vec<Size, T>& values) {
    // A view into the vector itself, valid only as long as that vector lives.
    return {&values[0], Size};
}

// Enumerations are numbers in JSON, vectors lists; what has no form of its own there is a text.
template <class T>
std::string ToJson(const T& value) {
    if constexpr (std::is_floating_point_v<T>) {
        return WriteJsonNumber(value);
    } else if constexpr (std::is_arithmetic_v<T>) {
        // Integers and bool come here. Bool has a FieldKind of its own, so it is written as true
        // or false and not as a number.
        return FieldKind<T>::Write(value);
    } else if constexpr (std::is_enum_v<T>) {
        return std::to_string(static_cast<std::int64_t>(value));
    } else if constexpr (requires { ItemsOf(value); }) {
        std::string text;
        // An empty text marks the first item. That works because ToJson returns at least one
        // character for each item, even for an empty string, which becomes a pair of quotes. The
        // integers 1 and 2 give "[1,2]".
        for (const auto& item : ItemsOf(value)) text += (text.empty() ? "" : ",") + ToJson(item);
        return "[" + text + "]";
    } else if constexpr (HasDescription<T> && !std::is_base_of_v<Component, T>) {
        std::string text;
        // Each field writes its own JSON from the record's address, so records within records are
        // handled by recursion through WriteJson.
        for (const auto& field : FieldKind<T>::TheDescription().Fields())
            text += (text.empty() ? "" : ",") + QuoteJson(field->Name()) + ":" + field->WriteJson(&value);
        return "{" + text + "}";
    } else {
        return QuoteJson(FieldKind<T>::Write(value));
    }
}

// Components are reached through their common base, records directly.
template <class Class>
Class& OwnerAs(void* owner) {
    // The void pointer was made from a Component pointer, so it has to be turned back into exactly
    // that before the step down to Class. With several base classes the Component part need not
    // lie at the start of the object, and a direct cast would give a wrong address.
    if constexpr (std::is_base_of_v<Component, Class>)
        return *static_cast<Class*>(static_cast<Component*>(owner));
    else
        return *static_cast<Class*>(owner);
}
template <class Class>
const Class& OwnerAs(const void* owner) {
    return OwnerAs<Class>(const_cast<void*>(owner));
}

// True for a Ref itself only. A vector of Refs is no link, so empty entries in it are not reported
// as missing.
template <class T>
inline constexpr bool IsLink = false;
template <class T>
inline constexpr bool IsLink<Ref<T>> = true;

// A member of any class. It knows its class only through one small function, so each kind of value is compiled
// once and not once for each class.
template <class Value>
class MemberField : public Field {
    // Member pointers of all classes are stored as if they belonged to this empty class, which
    // keeps Class out of the type of MemberField. Such a pointer may only be used after it has
    // been cast back to its original type, as locate does.
    struct AnyClass {};
    using Member = Value AnyClass::*;

public:
    template <class Class>
    MemberField(std::string_view name, Value Class::* member, bool isOptional)
        : Field(name), member(reinterpret_cast<Member>(member)), isOptional(isOptional) {
        // The lambda captures nothing, so it converts to a plain function pointer. It is the one
        // place that still knows Class, and it undoes the constructor's cast of the member pointer
        // before using it.
        locate = [](void* owner, Member any) {
            return &(OwnerAs<Class>(owner).*reinterpret_cast<Value Class::*>(any));
        };
    }
    const Type& ValueType() const override;
    void Read(void* owner, const TextNode& text, FieldContext& context) const override;
    std::string Write(const void* owner) const override;
    std::string WriteJson(const void* owner) const override;
    // Plain assignment: a copied Ref still points at the template's part until Remap has run on
    // the copy.
    void Copy(const void* from, void* to) const override { In(to) = In(from); }
    void Remap(void* owner, const CloneMap& copies) const override { RemapValue(In(owner), copies); }
    void* Address(void* owner) const override { return &In(owner); }
    bool IsMissingLink(const void* owner) const override {
        // Reading accepts an empty reference without complaint; whether it was allowed to be empty
        // is decided here. For values other than a Ref, isOptional has no effect.
        if constexpr (IsLink<Value>) return !isOptional && !In(owner);
        return false;
    }
    int NumberCount() const override { return Numbers<Value>::count; }
    void GetNumbers(const void* owner, float* numbers) const override {
        // The condition is settled at compile time, so a kind whose count is 0 needs neither Get
        // nor Set in Numbers.
        if constexpr (Numbers<Value>::count) Numbers<Value>::Get(In(owner), numbers);
    }
    void SetNumbers(void* owner, const float* numbers) const override {
        if constexpr (Numbers<Value>::count) Numbers<Value>::Set(In(owner), numbers);
    }

private:
    // Drops const so that reading and writing share one lookup. Functions that were given a const
    // owner must only read through the result.
    Value& In(const void* owner) const { return *locate(const_cast<void*>(owner), member); }

    Value* (*locate)(void* owner, Member member);
    Member member;
    bool isOptional;
};

// Defined outside the class, these functions are not implicitly inline, so the extern template
// lines at the end can keep other files from compiling them again.
template <class Value>
const Type& MemberField<Value>::ValueType() const {
    return TypeOf<Value>();
}
template <class Value>
void MemberField<Value>::Read(void* owner, const TextNode& text, FieldContext& context) const {
    FieldKind<Value>::Read(In(owner), text, context);
}
template <class Value>
std::string MemberField<Value>::Write(const void* owner) const {
    return FieldKind<Value>::Write(In(owner));
}
template <class Value>
std::string MemberField<Value>::WriteJson(const void* owner) const {
    return ToJson(In(owner));
}

// A value that is reached only through a getter and a setter. There is no address to give out, so
// Address keeps the base class's nullptr and every change ends in one call of the setter.
template <class Class, class Value, class Get, class Set>
class PropertyField : public Field {
public:
    PropertyField(std::string_view name, Get get, Set set) : Field(name), get(get), set(set) {}
    const Type& ValueType() const override { return TypeOf<Value>(); }
    void Read(void* owner, const TextNode& text, FieldContext& context) const override {
        // Starts from the current value, because a text may set only part of it: a record keeps
        // the fields that the text leaves out. The setter runs after the whole text was read, so a
        // failing text changes nothing in the owner.
        Value value = (OwnerAs<Class>(owner).*get)();
        FieldKind<Value>::Read(value, text, context);
        (OwnerAs<Class>(owner).*set)(value);
    }
    std::string Write(const void* owner) const override {
        return FieldKind<Value>::Write((OwnerAs<Class>(owner).*get)());
    }
    std::string WriteJson(const void* owner) const override {
        return ToJson<Value>((OwnerAs<Class>(owner).*get)());
    }
    void Copy(const void* from, void* to) const override {
        (OwnerAs<Class>(to).*set)((OwnerAs<Class>(from).*get)());
    }
    void Remap(void* owner, const CloneMap& copies) const override {
        // Kinds without references skip the getter and the setter altogether, so whatever a setter
        // does besides storing is not set off by remapping.
        if constexpr (CanRemap<Value>) {
            Value value = (OwnerAs<Class>(owner).*get)();
            RemapValue(value, copies);
            (OwnerAs<Class>(owner).*set)(value);
        }
    }
    int NumberCount() const override { return Numbers<Value>::count; }
    void GetNumbers(const void* owner, float* numbers) const override {
        if constexpr (Numbers<Value>::count) Numbers<Value>::Get((OwnerAs<Class>(owner).*get)(), numbers);
    }
    void SetNumbers(void* owner, const float* numbers) const override {
        if constexpr (Numbers<Value>::count) {
            // Built from the numbers alone; unlike Read, this does not ask the getter for the
            // current value first.
            Value value{};
            Numbers<Value>::Set(value, numbers);
            (OwnerAs<Class>(owner).*set)(value);
        }
    }

private:
    Get get;
    Set set;
};

// A field of a record, reached through the class that has the record as a member.
template <class Class, class Record>
class IncludedField : public Field {
public:
    // Keeps a reference to the inner field and does not own it. Include passes fields of the
    // record's static description, which outlive the wrapper's use.
    IncludedField(const Field& inner, Record Class::* member)
        : Field(inner.Name()), inner(inner), member(member) {}
    const Type& ValueType() const override { return inner.ValueType(); }
    void Read(void* owner, const TextNode& text, FieldContext& context) const override {
        inner.Read(RecordOf(owner), text, context);
    }
    std::string Write(const void* owner) const override {
        return inner.Write(&(OwnerAs<Class>(owner).*member));
    }
    std::string WriteJson(const void* owner) const override {
        return inner.WriteJson(&(OwnerAs<Class>(owner).*member));
    }
    void Copy(const void* from, void* to) const override {
        inner.Copy(&(OwnerAs<Class>(from).*member), RecordOf(to));
    }
    void Remap(void* owner, const CloneMap& copies) const override { inner.Remap(RecordOf(owner), copies); }
    void* Address(void* owner) const override { return inner.Address(RecordOf(owner)); }
    bool IsMissingLink(const void* owner) const override {
        // A required link inside the record is thus reported as if the class itself had declared
        // it.
        return inner.IsMissingLink(&(OwnerAs<Class>(owner).*member));
    }
    int NumberCount() const override { return inner.NumberCount(); }
    void GetNumbers(const void* owner, float* numbers) const override {
        inner.GetNumbers(&(OwnerAs<Class>(owner).*member), numbers);
    }
    void SetNumbers(void* owner, const float* numbers) const override {
        inner.SetNumbers(RecordOf(owner), numbers);
    }

private:
    // The inner field expects the address of the record as its owner, not that of the class. When
    // records include records, each wrapper takes one such step inwards.
    void* RecordOf(void* owner) const { return &(OwnerAs<Class>(owner).*member); }
    const Field& inner;
    Record Class::* member;
};

// The constant of an authored call as the argument of the operation.
template <class Argument>
Argument ConstantAs(const Constant& constant) {
    // The constant has to hold the matching alternative: std::get throws std::bad_variant_access
    // when, say, a float argument meets an integer constant. Bool is tested before the integral
    // types because it counts as one of them and would otherwise be looked for as std::int64_t.
    if constexpr (std::is_same_v<Argument, SceneObject*>) {
        return std::get<Ref<SceneObject>>(constant).TryGet();
    } else if constexpr (std::is_same_v<Argument, Ref<SceneObject>>) {
        return std::get<Ref<SceneObject>>(constant);
    } else if constexpr (std::is_same_v<Argument, bool>) {
        return std::get<bool>(constant);
    } else if constexpr (std::is_integral_v<Argument> || std::is_enum_v<Argument>) {
        return static_cast<Argument>(std::get<std::int64_t>(constant));
    } else if constexpr (std::is_floating_point_v<Argument>) {
        return static_cast<Argument>(std::get<double>(constant));
    } else {
        // Remaining argument types are built from the text, so they need a constructor that takes
        // a std::string.
        return Argument(std::get<std::string>(constant));
    }
}

}  // namespace Detail

// The comma fold calls the named Add once for each member, from left to right, with the name that
// MemberName takes from the pointer.
template <auto... Members>
void Description::Add() {
    (Add(MemberName<Members>(), Members), ...);
}

template <auto... Members>
void Description::AddOptional() {
    (AddOptional(MemberName<Members>(), Members), ...);
}

template <auto... Methods>
void Description::AddOperation() {
    (AddOperation(MemberName<Methods>(), Methods), ...);
}

// Class is deduced from the member pointer, so for an inherited member it is the base class that
// declares it. OwnerAs then casts to that base, which fits objects of the derived class as well.
template <class Class, class Value>
void Description::Add(std::string_view name, Value Class::* member) {
    Field* field = new Detail::MemberField<Value>(name, member, false);
    Add(std::unique_ptr<Field>(field));
}

template <class Class, class Value>
void Description::AddOptional(std::string_view name, Value Class::* member) {
    // The flag matters for a Ref only; a number or text added this way behaves as with Add.
    Field* field = new Detail::MemberField<Value>(name, member, true);
    Add(std::unique_ptr<Field>(field));
}

template <class Class, class Value, class Argument>
void Description::Add(std::string_view name, Value (Class::*get)() const, void (Class::*set)(Argument)) {
    using Plain = std::remove_cvref_t<Value>;
    // Plain drops const and reference from the getter's result, so a getter that returns const
    // std::string& uses the FieldKind of std::string. The setter's argument may be declared
    // differently, as long as a Plain converts to it.
    Add(std::make_unique<Detail::PropertyField<Class, Plain, decltype(get), decltype(set)>>(name, get, set));
}

template <class Class, class Record>
void Description::Include(Record Class::* member) {
    // Makes one wrapper for each field of the record. The names get no prefix, so a record's field
    // "x" stands as "x" beside the class's own.
    for (const auto& field : FieldKind<Record>::TheDescription().Fields()) {
        Add(std::make_unique<Detail::IncludedField<Class, Record>>(*field, member));
    }
}

template <class Class, class Result, class... Argument>
void Description::AddOperation(std::string_view name, Result (Class::*method)(Argument...)) {
    static_assert(sizeof...(Argument) <= 1, "An authored call passes one constant at most");
    Operation operation{std::string(name), nullptr, {}};
    if constexpr (sizeof...(Argument) == 0) {
        // The method pointer is captured by value, so the call does not depend on anything in this
        // function. The cast compiles only for classes derived from Component, which rules out
        // operations on plain records.
        operation.call = [method](Component& owner, const Constant&) {
            (static_cast<Class&>(owner).*method)();
        };
    } else {
        using Only = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Argument...>>>;
        // The type without const and reference; for a parameter of const std::string& this is
        // std::string, and ConstantAs makes a value of it that lives until the call returns.
        operation.argument = &TypeOf<Only>();
        operation.call = [method](Component& owner, const Constant& constant) {
            (static_cast<Class&>(owner).*method)(Detail::ConstantAs<Only>(constant));
        };
    }
    AddOperation(std::move(operation));
}

// ---------------------------------------------------------------------------------------------------------

template <>
struct FieldKind<bool> {
    // This full specialisation takes precedence over the arithmetic one below, which would write 1
    // and 0.
    static void Read(bool& value, const TextNode& text, FieldContext&) { value = text.AsBool(); }
    static std::string Write(bool value) { return value ? "true" : "false"; }
};

template <class T>
    requires std::is_arithmetic_v<T>
struct FieldKind<T> {
    static void Read(T& value, const TextNode& text, FieldContext&) {
        if constexpr (std::is_floating_point_v<T>) {
            const double number = text.AsNumber();
            // Infinity and NaN are refused here, before they can reach calculations.
            if (!std::isfinite(number)) text.Fail("'" + text.Word() + "' is no number to work with");
            value = static_cast<T>(number);
        } else if constexpr (std::is_same_v<T, std::uint64_t>) {
            // Read separately, because values from 2^63 upwards do not fit the signed result of
            // AsInteger.
            value = text.AsUnsigned();
        } else {
            const std::int64_t number = text.AsInteger();
            // Checked before the cast, which would wrap silently: 300 for an 8-bit unsigned field
            // would become 44.
            if (!std::in_range<T>(number)) text.Fail("'" + text.Word() + "' is out of range");
            value = static_cast<T>(number);
        }
    }
    static std::string Write(T value) {
        if constexpr (std::is_floating_point_v<T>)
            return Detail::WriteNumber(value);
        else
            return std::to_string(value);
    }
};

template <>
struct FieldKind<std::string> {
    // The word is taken and written as it is, without quotes; ToJson adds those where they are
    // needed.
    static void Read(std::string& value, const TextNode& text, FieldContext&) { value = text.Word(); }
    static std::string Write(const std::string& value) { return value; }
};

// By name; flags as a list of names.
template <class T>
    requires std::is_enum_v<T>
struct FieldKind<T> {
    static void Read(T& value, const TextNode& text, FieldContext& context) {
        if (context.isJson) {
            // The counterpart of ToJson, which writes enumerations as their numbers.
            value = static_cast<T>(text.AsInteger());
        } else if (text.IsList()) {
            std::int64_t flags = 0;
            // Names with the values 1 and 4 combine to 5; an empty list gives 0.
            for (const TextNode& item : text.Items()) flags |= static_cast<std::int64_t>(Parse(item));
            value = static_cast<T>(flags);
        } else {
            value = Parse(text);
        }
    }
    static std::string Write(T value) { return std::string(EnumName(value)); }

private:
    static T Parse(const TextNode& text) {
        const std::optional<T> value = EnumParse<T>(text.Word());
        if (!value) text.Fail("'" + text.Word() + "' is no " + std::string(TypeName<T>()));
        return *value;
    }
};

template <int Size>
struct FieldKind<glm::vec<Size, float>> {
    static void Read(glm::vec<Size, float>& value, const TextNode& text, FieldContext&) {
        // As ReadNumbers accepts a lone number, 2 for a vector of three means [2, 2, 2].
        Detail::ReadNumbers(text, &value[0], Size);
    }
    static std::string Write(const glm::vec<Size, float>& value) {
        return Detail::WriteNumbers(&value[0], Size);
    }
};

template <int Size>
struct FieldKind<glm::vec<Size, int>> {
    using Numbers = std::array<int, Size>;
    static void Read(glm::vec<Size, int>& value, const TextNode& text, FieldContext& context) {
        Numbers numbers;
        // Going through an array of int applies the range check of whole numbers. It also asks for
        // a list of exactly Size entries, so a lone number does not stand for all of them here.
        FieldKind<Numbers>::Read(numbers, text, context);
        std::copy(numbers.begin(), numbers.end(), &value[0]);
    }
    static std::string Write(const glm::vec<Size, int>& value) {
        Numbers numbers;
        std::copy_n(&value[0], Size, numbers.begin());
        return FieldKind<Numbers>::Write(numbers);
    }
};

// As angles in degrees.
template <>
struct FieldKind<Quaternion> {
    static void Read(Quaternion& value, const TextNode& text, FieldContext&);
    static std::string Write(const Quaternion& value);
};

// "#RRGGBB", "#RRGGBBAA", or a colour of the palette: "Ink", "Ink 25%".
template <>
struct FieldKind<Color> {
    static void Read(Color& value, const TextNode& text, FieldContext&);
    static std::string Write(const Color& value);
};

// [x, y, width, height]
template <>
struct FieldKind<Rect> {
    static void Read(Rect& value, const TextNode& text, FieldContext&);
    static std::string Write(const Rect& value);
};

template <class T>
struct FieldKind<std::vector<T>> {
    static void Read(std::vector<T>& values, const TextNode& text, FieldContext& context) {
        // The text replaces the list and does not add to it.
        values.clear();
        for (const TextNode& item : text.Items()) {
            // Each item starts from a default value, so a record in the list takes its defaults,
            // not those of an earlier entry, for fields that its text omits.
            T value{};
            FieldKind<T>::Read(value, item, context);
            values.push_back(std::move(value));
        }
    }
    static std::string Write(const std::vector<T>& values) {
        std::string text;
        // The bracket or comma is added before each value, so the test for the first one holds
        // even when a value is written as an empty text.
        for (const T& value : values) text += (text.empty() ? "[" : ", ") + FieldKind<T>::Write(value);
        return text.empty() ? "[]" : text + "]";
    }
    static void Remap(std::vector<T>& values, const CloneMap& copies) {
        // The test is needed because this Remap makes CanRemap true for every vector, including
        // those whose elements hold no references.
        if constexpr (Detail::CanRemap<T>) {
            for (T& value : values) FieldKind<T>::Remap(value, copies);
        }
    }
};

template <class T, std::size_t Size>
struct FieldKind<std::array<T, Size>> {
    static void Read(std::array<T, Size>& values, const TextNode& text, FieldContext& context) {
        if (text.Items().size() != Size) text.Fail(std::to_string(Size) + " values were expected here");
        // Elements are read in place, unlike those of a vector, so a record in the array keeps the
        // fields that its text does not mention.
        for (std::size_t i = 0; i < Size; ++i) FieldKind<T>::Read(values[i], text.Items()[i], context);
    }
    static std::string Write(const std::array<T, Size>& values) {
        return FieldKind<std::vector<T>>::Write({values.begin(), values.end()});
    }
};

// An object by its path, or the component of the wanted class on it.
template <class T>
struct FieldKind<Ref<T>> {
    static void Read(Ref<T>& value, const TextNode& text, FieldContext& context) {
        // Cleared first, so an empty text removes a link that was set before.
        value = nullptr;
        if (text.IsEmpty() || text.Word().empty()) return;
        SceneObject& object = Detail::ObjectAt(text.Word(), text, context);
        if constexpr (std::is_same_v<T, SceneObject>) {
            value = &object;
        } else {
            // The path names an object, and the component is then looked up on it; an object
            // without one is an error, not an empty link.
            value = object.Get<T>();
            if (!value) text.Fail("'" + text.Word() + "' has no " + std::string(TypeName<T>()));
        }
    }
    static std::string Write(const Ref<T>& value) {
        if (!value) return "none";
        if constexpr (std::is_same_v<T, SceneObject>)
            return value->Path();
        else if constexpr (std::is_base_of_v<Component, T>)
            return value->Object().Path();
        else
            return "set";
    }
    static void Remap(Ref<T>& value, const CloneMap& copies) {
        // The map holds only parts of the template. A reference to anything else is not found and
        // goes on pointing at the same object, in the copy as in the template.
        const auto copy = copies.find(value.InstanceId());
        // The map stores the common base Tracked, so the cast finds the way back to the wanted
        // class.
        if (copy != copies.end()) value = Ref<T>(dynamic_cast<T*>(copy->second));
    }
};

// A record: a struct with a Describe function of its own.
template <class T>
    requires(Detail::HasDescription<T> && !std::is_base_of_v<Component, T>)
struct FieldKind<T> {
    static const Description& TheDescription() {
        // Built on first use and kept until the program ends, which IncludedField relies on for
        // its references. Returning from the lambda moves the description, as its fields are held
        // by unique_ptr and can't be copied.
        static const Description description = [] {
            Description made;
            T::Describe(made);
            return made;
        }();
        return description;
    }
    static void Read(T& value, const TextNode& text, FieldContext& context) {
        TheDescription().Read(&value, text, context, TypeName<T>());
    }
    static std::string Write(const T& value) {
        std::string text;
        for (const auto& field : TheDescription().Fields()) {
            // A record with x of 1 and y of 2 is written as {x: 1, y: 2}.
            text += (text.empty() ? "{" : ", ") + field->Name() + ": " + field->Write(&value);
        }
        return text.empty() ? "{}" : text + "}";
    }
    static void Remap(T& value, const CloneMap& copies) { TheDescription().Remap(&value, copies); }
};

// The commonest kinds are compiled once, in field_kinds.cpp.
extern template class Detail::MemberField<bool>;
// Kinds outside this list, such as vectors and enumerations, are still instantiated in the files
// that describe them.
extern template class Detail::MemberField<int>;
extern template class Detail::MemberField<float>;
extern template class Detail::MemberField<double>;
extern template class Detail::MemberField<std::string>;
extern template class Detail::MemberField<Vector2>;
extern template class Detail::MemberField<Vector3>;
extern template class Detail::MemberField<Color>;
extern template class Detail::MemberField<Ref<SceneObject>>;

}  // namespace Velmora
