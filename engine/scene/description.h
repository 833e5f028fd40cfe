#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/base/ref.h"
#include "engine/base/type.h"

namespace Velmora {

class Component;
class SceneObject;
class TextNode;

// From the instance ids of a template's objects and components to their copies.
using CloneMap = std::unordered_map<std::int32_t, Tracked*>;

// What a field needs to know while it is read: whose it is, so that paths lead somewhere.
struct FieldContext {
    SceneObject* object = nullptr;  // the object that holds the component; none in data without a scene
    std::span<const std::unique_ptr<SceneObject>> roots{};  // of the whole file, while it is read
    bool isJson = false;  // from a program: what is unknown or null is passed over
};

// One authored value of a class, or of a record inside one. The owner is passed as the pointer to the
// Component, or to the record.
class Field {
public:
    explicit Field(std::string_view name) : name(name) {}
    virtual ~Field() = default;

    const std::string& Name() const { return name; }
    virtual const Type& ValueType() const = 0;
    virtual void Read(void* owner, const TextNode& text, FieldContext& context) const = 0;
    virtual std::string Write(const void* owner) const = 0;
    virtual std::string WriteJson(const void* owner) const { return "null"; }
    virtual void Copy(const void* from, void* to) const = 0;
    // Turns references to the template's parts into references to the copy's.
    virtual void Remap(void* owner, const CloneMap& copies) const = 0;
    // Where the value lies; nullptr for properties, which have to be written through Read or Set.
    virtual void* Address(void* owner) const { return nullptr; }
    // A link that has to be authored, and leads nowhere.
    virtual bool IsMissingLink(const void* owner) const { return false; }
    // Values that consist of numbers can be animated (engine/scene/numbers.h).
    virtual int NumberCount() const { return 0; }
    virtual void GetNumbers(const void* owner, float* numbers) const {}
    virtual void SetNumbers(void* owner, const float* numbers) const {}

private:
    std::string name;
};

// The constant that an authored call passes along.
using Constant = std::variant<std::monostate, std::int64_t, double, bool, std::string, Ref<SceneObject>>;

// A member function that files can name: buttons, timelines and animations call it.
struct Operation {
    std::string name;
    const Type* argument;  // nullptr when it takes none
    std::function<void(Component&, const Constant&)> call;
};

// Filled by a class's Describe function:
//
//   void Lamp::Describe(Description& lamp) {
//       using Self = Lamp;
//       Appliance::Describe(lamp);                     // the base class's own, if there are any
//       lamp.Add<&Self::brightness, &Self::bulb>();    // members; a Ref has to be set by every file
//       lamp.AddOptional<&Self::shade>();              // a Ref that may stay empty
//       lamp.AddOperation<&Self::SwitchOff>();         // no argument, or one
//       lamp.Add("Watts", &Self::power);               // where the files use another name
//       lamp.Add("color", &Self::GetColor, &Self::SetColor);  // a property
//   }
//
// Include "engine/scene/field_kinds.h" in the file that defines it; kinds of values are added there, or by
// other rooms in headers of their own.
class Description {
public:
    // Each under the name that it has in the class.
    template <auto... Members>
    void Add();
    template <auto... Members>
    void AddOptional();
    template <auto... Methods>
    void AddOperation();

    template <class Class, class Value>
    void Add(std::string_view name, Value Class::* member);
    template <class Class, class Value>
    void AddOptional(std::string_view name, Value Class::* member);
    template <class Class, class Value, class Argument>
    void Add(std::string_view name, Value (Class::*get)() const, void (Class::*set)(Argument));
    // All fields of a record that is a member, as if they were the class's own.
    template <class Class, class Record>
    void Include(Record Class::* member);
    template <class Class, class Result, class... Argument>
    void AddOperation(std::string_view name, Result (Class::*method)(Argument...));

    void Add(std::unique_ptr<Field> field);
    void AddOperation(Operation operation);

    const std::vector<std::unique_ptr<Field>>& Fields() const { return fields; }
    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;

    // Reads every entry of a YAML map into the field of that name; an unknown one is an error.
    void Read(void* owner, const TextNode& text, FieldContext& context, std::string_view className) const;
    // Throws, with file and line, when a required link is empty.
    void RequireLinks(const void* owner, const TextNode& text, std::string_view className) const;
    void Copy(const void* from, void* to) const;
    void Remap(void* owner, const CloneMap& copies) const;

private:
    std::vector<std::unique_ptr<Field>> fields;
    std::vector<Operation> operations;
};

}  // namespace Velmora
