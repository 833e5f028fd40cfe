/*
 * Holds the fields and operations that a class describes, and reads, checks, copies and remaps an
 * owner by asking its fields in turn. The owner comes as a bare pointer, so callers must pass an
 * object of the class that was described. Names are unique within each list, which makes the first
 * match the only one.
 */
#include "engine/scene/description.h"

#include "engine/text/text_node.h"

namespace Velmora {

namespace {

// Other programs write the names of JSON members with capitals of their own.
const Field* FindInAnyCase(const Description& description, std::string_view name) {
    // Takes an unsigned char because tolower is undefined for negative values other than EOF.
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    for (const auto& field : description.Fields()) {
        if (std::ranges::equal(field->Name(), name, {}, lower, lower)) return field.get();
    }
    return nullptr;
}

}  // namespace

void Description::Add(std::unique_ptr<Field> field) {
    if (FindField(field->Name())) throw ArgumentError("Field '" + field->Name() + "' is described twice");
    fields.push_back(std::move(field));
}

void Description::AddOperation(Operation operation) {
    if (FindOperation(operation.name))
        throw ArgumentError("Operation '" + operation.name + "' is described twice");
    operations.push_back(std::move(operation));
}

const Field* Description::FindField(std::string_view name) const {
    for (const auto& field : fields) {
        if (field->Name() == name) return field.get();
    }
    return nullptr;
}

const Operation* Description::FindOperation(std::string_view name) const {
    for (const auto& operation : operations) {
        // Points at the entry in the list, and a BoundCall keeps that pointer, so the description
        // must outlive it.
        if (operation.name == name) return &operation;
    }
    return nullptr;
}

void Description::Read(void* owner, const TextNode& text, FieldContext& context,
                       std::string_view className) const {
    for (const auto& [name, value] : text.Entries()) {
        const Field* field = FindField(name);
        // The exact name goes first, so fields that differ only in case can still be told apart.
        if (!field && context.isJson) field = FindInAnyCase(*this, name);
        // In JSON, unknown names and empty values are passed over and the field keeps what it had.
        // Other text fails on an unknown name.
        if (context.isJson && (!field || value.IsEmpty())) continue;
        if (!field) value.Fail(std::string(className) + " has no field '" + name + "'");
        field->Read(owner, value, context);
    }
    // Without a scene object links aren't demanded. Assembly calls the fields' Read directly and
    // checks links itself, after all its values are read.
    if (context.object) RequireLinks(owner, text, className);
}

void Description::RequireLinks(const void* owner, const TextNode& text, std::string_view className) const {
    for (const auto& field : fields) {
        // Fails at the first missing link, in the order of description.
        if (field->IsMissingLink(owner))
            text.Fail(std::string(className) + " needs the link '" + field->Name() + "'");
    }
}

void Description::Copy(const void* from, void* to) const {
    for (const auto& field : fields) field->Copy(from, to);
}

void Description::Remap(void* owner, const CloneMap& copies) const {
    for (const auto& field : fields) field->Remap(owner, copies);
}

}  // namespace Velmora
