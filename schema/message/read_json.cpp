// Reads the JSON form that protobuf defines for its messages.
#include <charconv>
#include <nlohmann/json.hpp>

#include "schema/google/protobuf/any.h"
#include "schema/google/protobuf/timestamp.h"
#include "schema/message/base64.h"
#include "schema/message/message.h"
#include "schema/message/values.h"

namespace Velmora {

namespace {

using Json = nlohmann::ordered_json;

// Names just the kind of an object or list; other values are shown, cut to 80 bytes. The replace
// handler keeps dump from throwing on text that isn't valid UTF-8.
[[noreturn]] void Refuse(std::string_view expected, const Json& found) {
    // Text that is nested deeply enough would break the writer.
    const std::string text = found.is_structured()
                                 ? std::string("an ") + found.type_name()
                                 : found.dump(-1, ' ', false, Json::error_handler_t::replace).substr(0, 80);
    throw InvalidMessageError("Expected " + std::string(expected) + " instead of " + text);
}

const std::string& TextOf(const Json& json) {
    if (!json.is_string()) Refuse("a text", json);
    return json.get_ref<const std::string&>();
}

template <class T>
T NumberOf(const Json& json) {
    // Numbers may come as text too, the form protobuf uses for 64-bit ones. Both are parsed from
    // text, so a whole number outside T's range fails instead of wrapping.
    if (!json.is_number() && !json.is_string()) Refuse("a number", json);
    const std::string text = json.is_string() ? json.get<std::string>() : json.dump();
    if constexpr (std::is_floating_point_v<T>) {
        if (text == "NaN") return std::numeric_limits<T>::quiet_NaN();
        if (text == "Infinity") return std::numeric_limits<T>::infinity();
        if (text == "-Infinity") return -std::numeric_limits<T>::infinity();
    }
    const auto parse = [&]<class Number>(Number& number) {
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        // The text has to be used up to its end, so "12a" is refused.
        return error == std::errc() && end == text.data() + text.size();
    };
    T number{};
    if (parse(number)) return number;
    if constexpr (!std::is_floating_point_v<T>) {
        // Whole numbers may be written as 3.0 or 1e3.
        double real = 0;
        constexpr double limit = 9007199254740992;  // beyond it a double isn't exact
        // 1e3 passes as 1000; 2.5 has a fraction, and -1 doesn't fit an unsigned T. The limit is
        // checked before the cast to std::int64_t, which is undefined for a double out of its
        // range.
        if (parse(real) && std::trunc(real) == real && std::abs(real) < limit &&
            std::in_range<T>(static_cast<std::int64_t>(real))) {
            return static_cast<T>(real);
        }
    }
    Refuse("a number that fits", json);
}

template <class T>
void ReadKnown(T& value, const Json& json) {
    if constexpr (std::is_same_v<T, std::string>) {
        value = TextOf(json);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (!json.is_boolean()) Refuse("true or false", json);
        value = json.get<bool>();
    } else {
        value = NumberOf<T>(json);
    }
}

void ReadMessage(ProtocolMessage& message, const Json& json);

void ReadValue(const ValueType& type, void* value, const Json& json) {
    if (type.kind == SchemaKind::Message) return ReadMessage(*static_cast<ProtocolMessage*>(value), json);
    // Comes before WithValue, which treats bytes like a string and would store the base64 text
    // itself.
    if (type.kind == SchemaKind::Bytes) {
        auto bytes = FromBase64(TextOf(json));
        if (!bytes) Refuse("base64", json);
        *static_cast<std::string*>(value) = std::move(*bytes);
        return;
    }
    // Names have to be in the schema, while a number goes on to WithValue and is kept even when it
    // has no name.
    if (type.kind == SchemaKind::Enum && json.is_string()) {
        const EnumDescriptor::Value* named = type.enumeration->Find(TextOf(json));
        if (!named) Refuse("a value of " + std::string(type.enumeration->fullName), json);
        *static_cast<std::int32_t*>(value) = named->number;
        return;
    }
    Detail::WithValue(type.kind, value, [&](auto& known) { ReadKnown(known, json); });
}

void ReadMapEntry(const FieldDescriptor& field, void* place, const std::string& name, const Json& json) {
    // JSON keys are always text, so "12" is parsed to 12. "1" and "1.0" give the same key, and the
    // later one replaces the earlier.
    const std::int32_t number = field.map->keyKind == SchemaKind::Int32 ? NumberOf<std::int32_t>(name) : 0;
    const void* const key =
        field.map->keyKind == SchemaKind::Int32 ? static_cast<const void*>(&number) : &name;
    ReadValue(field.type, field.map->reset(place, key), json);
}

void ReadField(const FieldDescriptor& field, void* place, const Json& json) {
    // Null leaves the field as it is. As an element of a list or a value of a map it is refused.
    if (json.is_null()) return;
    if (field.shape == FieldShape::Single) {
        if (field.type.kind == SchemaKind::Message) place = &field.single->create(place);
        ReadValue(field.type, place, json);
    } else if (field.shape == FieldShape::Map) {
        if (!json.is_object()) Refuse("an object", json);
        for (const auto& [name, value] : json.items()) ReadMapEntry(field, place, name, value);
    } else {
        if (!json.is_array()) Refuse("a list", json);
        if (field.type.kind == SchemaKind::Message) {
            for (const Json& element : json) ReadMessage(field.list->add(place), element);
        } else {
            Detail::WithList(field.type.kind, place, [&](auto& list) {
                for (const Json& element : json) ReadKnown(list.emplace_back(), element);
            });
        }
    }
}

void ReadAny(Any& any, const Json& json) {
    if (!json.is_object()) Refuse("an object", json);
    if (json.empty()) return;
    // Has to come before the lookup: operator[] on a const Json requires that the key exists.
    if (!json.contains("@type")) Refuse("an object with an @type", json);
    any.type_url = TextOf(json["@type"]);
    // Raw bytes in base64, for which the type needn't be known.
    if (json.contains("@value")) {
        ReadValue({SchemaKind::Bytes}, &any.value, json["@value"]);
        return;
    }
    const MessageDescriptor* type = any.Type();
    if (!type) Refuse("a known type", json["@type"]);
    const auto message = type->New();
    // These two have a JSON form of their own, so they sit whole under "value" instead of having
    // their fields beside @type.
    if (type == &Timestamp::descriptor || type == &Any::descriptor) {
        if (json.contains("value")) ReadMessage(*message, json["value"]);
    } else {
        // Works on a copy without @type, since ReadMessage refuses names that aren't fields.
        Json fields = json;
        fields.erase("@type");
        ReadMessage(*message, fields);
    }
    // value holds the wire format, so the JSON gets there by way of a message of the named type.
    any.value = message->Serialize();
}

void ReadTimestamp(Timestamp& timestamp, const Json& json) {
    const std::string& text = TextOf(json);
    const auto time = DateTime::Parse(text);
    if (!time) Refuse("a time", json);
    timestamp = Timestamp::FromDateTime(*time);
    if (const std::size_t point = text.find('.'); point != std::string::npos) {
        // A DateTime is too coarse for the last two of nine digits.
        std::string digits =
            text.substr(point + 1, text.find_first_not_of("0123456789", point + 1) - point - 1);
        // Fills up on the right, as the digits count from the point: ".5" becomes 500000000
        // nanoseconds. Digits after the ninth are cut.
        digits.resize(9, '0');
        timestamp.nanos = std::stoi(digits);
    }
}

void ReadMessage(ProtocolMessage& message, const Json& json) {
    if (&message.Descriptor() == &Any::descriptor) return ReadAny(static_cast<Any&>(message), json);
    // A timestamp given as an object isn't caught here and is read field by field.
    if (&message.Descriptor() == &Timestamp::descriptor && json.is_string()) {
        return ReadTimestamp(static_cast<Timestamp&>(message), json);
    }
    if (!json.is_object()) Refuse("an object", json);
    for (const auto& [name, value] : json.items()) {
        const FieldDescriptor* field = message.Descriptor().Find(name);
        // Unknown fields are kept only from the wire format; an unknown name in JSON ends the
        // reading.
        if (!field) {
            throw InvalidMessageError(std::string(message.Descriptor().fullName) + " has no field " + name);
        }
        ReadField(*field, field->In(message), value);
    }
}

}  // namespace

void ProtocolMessage::MergeFromJson(std::string_view text) {
    Json json;
    try {
        // The whole text is parsed before the message is touched, so a syntax error changes
        // nothing in it.
        json = Json::parse(text);
    } catch (const Json::exception& error) {
        throw InvalidMessageError(error.what());
    }
    ReadMessage(*this, json);
}

}  // namespace Velmora
