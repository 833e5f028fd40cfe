/*
 * Looks up parts of the schema by name or number. Fields and enum values are searched one after
 * another, messages through a table by full name. What isn't found gives null, or an empty name
 * from NameOf.
 */
#include "schema/message/descriptor.h"

#include "schema/message/message.h"

namespace Velmora {

std::string_view EnumDescriptor::NameOf(std::int32_t number) const {
    // When several names share a number, the first in the list is given.
    const auto found = std::ranges::find(values, number, &Value::number);
    return found == values.end() ? std::string_view() : found->name;
}

const EnumDescriptor::Value* EnumDescriptor::Find(std::string_view name) const {
    const auto found = std::ranges::find(values, name, &Value::name);
    return found == values.end() ? nullptr : &*found;
}

const FieldDescriptor* MessageDescriptor::Find(std::string_view name) const {
    const auto found = std::ranges::find(fields, name, &FieldDescriptor::name);
    return found == fields.end() ? nullptr : &*found;
}

std::unique_ptr<ProtocolMessage> MessageDescriptor::New() const {
    return std::unique_ptr<ProtocolMessage>(create());
}

const MessageDescriptor* FindMessage(std::string_view fullName) {
    // Built on the first call and then kept. The keys are only views of the names, so these have
    // to outlive the table.
    static const auto byName = [] {
        std::unordered_map<std::string_view, const MessageDescriptor*> messages;
        for (const MessageDescriptor* message : AllMessages()) messages.emplace(message->fullName, message);
        return messages;
    }();
    const auto found = byName.find(fullName);
    return found == byName.end() ? nullptr : found->second;
}

}  // namespace Velmora
