/*
 * Resolves a field's name to an address within its owner and reports on the page which fields have
 * none. Bind has to come before the checks, and these before a value is read.
 */
#include "core/debug/reflected_field.h"

#include "engine/base/format.h"

namespace Velmora {

void IReflectedField::Bind(const Description& description, void* owner) {
    const Field* const field = description.FindField(name);
    // Types are compared by address. A failed Bind also clears the address of an earlier one.
    address = field && &field->ValueType() == &type ? field->Address(owner) : nullptr;
}

bool Check(DebugMenuContext& context, const ReflectedFields& fields) {
    const auto invalid = std::ranges::find(fields, false, &IReflectedField::IsValid);
    if (invalid == fields.end()) return true;
    context.AddError(Format("ERROR: field '{0}' is not initialized", (*invalid)->Name()));
    return false;
}

bool CheckPage(DebugMenuContext& context, std::string_view pageClass, const ReflectedFields& fields) {
    // An empty list passes.
    if (std::ranges::all_of(fields, &IReflectedField::IsValid)) return true;
    context.AddError(Format("ERROR: {0}.Draw() cannot proceed because:", pageClass));
    for (const IReflectedField* field : fields) {
        if (!field->IsValid()) context.AddError(Format("  Field '{0}' is not initialized", field->Name()));
    }
    return false;
}

}  // namespace Velmora
