#include "data/database/debug/database_entry_menu_page.h"

#include <ranges>

#include "core/debug/private_member.h"
#include "engine/base/enum.h"
#include "schema/message/descriptor.h"

namespace Velmora {

PRIVATE_MEMBER(RowsOfDatabase, DatabaseService, rows)
PRIVATE_MEMBER(RowsByType, RowStore, rows)
PRIVATE_MEMBER(ContentsById, SortedContent, perUniqueIds)

void DatabaseEntryMenuPage::Draw(DatabaseService& service, DebugMenuContext& context) {
    if (const auto providers = context.AddCategory("Providers")) {
        for (const auto& provider : service.GetAllProviders())
            context.AddLabel(TypeNameOf(provider) + ": " + EnumName(provider.LoadingStatus()));
    }
    if (const auto entries = context.AddCategory("Loaded Entries")) {
        std::map<std::string_view, const TableRows<IDatabaseEntry>*> types;
        for (const auto& [type, rows] : RowsByType(RowsOfDatabase(service))) types[type->Name()] = &rows;
        for (const auto& [name, rows] : types) {
            if (const auto type = context.AddCategory(name)) rowDrawers[name].Draw(context, *rows);
        }
    }
    if (const auto contents = context.AddCategory("Builder content"))
        contentDrawer.Draw(context, ContentsById(service.Content()) | std::views::values);
}

void DatabaseEntryMenuPage::RowDrawer::DrawEntry(DebugMenuContext& context,
                                                 const TableRow<IDatabaseEntry>& row) {
    const std::uint64_t guid = row->Guid();
    const std::uint64_t copy = guid & 0xFFFF;
    context.AddLabel(Format("[{0:X}:{1:X4}{2}]{3}", guid >> 32, guid >> 16 & 0xFFFF,
                            copy == 0 ? "-    " : Format("-{0:X4}", copy), row->UniqueIdT()));
}

void DatabaseEntryMenuPage::ContentDrawer::DrawEntry(DebugMenuContext& context,
                                                     const ContentPointer& content) {
    const auto category = context.AddCategory(content->GetUniqueId().RawValue());
    if (!category) return;
    for (const auto& [type, row] : content->Rows())
        context.AddLabel(std::string(type->Name()) + " " + row->ToString());
}

}  // namespace Velmora
