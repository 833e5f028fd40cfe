/*
 * Draws the state of the database in three sections: the providers with their status, the rows by
 * type and the joined contents. It reaches private members through accessors and only reads them.
 * Where AddCategory gives nothing, the work for the lines beneath is skipped.
 */
#include "data/database/debug/database_entry_menu_page.h"

#include <ranges>

#include "core/debug/private_member.h"
#include "data/database/protocol_database_service_provider.h"
#include "engine/base/enum.h"
#include "engine/files/files.h"
#include "schema/message/descriptor.h"

namespace Velmora {

// Two steps lead to the rows: this accessor gets the store from the service, the next one gets the
// map by type from that store.
PRIVATE_MEMBER(RowsOfDatabase, DatabaseService, rows)
PRIVATE_MEMBER(RowsByType, RowStore, rows)
PRIVATE_MEMBER(ContentsById, SortedContent, perUniqueIds)
PRIVATE_MEMBER(EnvelopesOf, ProtocolDatabaseServiceProvider, loadedEnvelopes)

namespace {

void DrawProvider(DatabaseServiceProvider& provider, DebugMenuContext& context) {
    const std::string name = TypeNameOf(provider);
    const auto category = context.AddCategory(name);
    if (!category) return;
    context.AddLabel(EnumName(provider.LoadingStatus()));
    auto* const withTables = dynamic_cast<ProtocolDatabaseServiceProvider*>(&provider);
    if (!withTables) return;
    // A copy, so that sorting leaves the provider's own list in its order.
    auto envelopes = EnvelopesOf(*withTables);
    const auto list =
        context.AddCategory(name + ".envelopes", Format("Loaded envelopes: {0}", envelopes.size()));
    if (!list) return;
    std::ranges::sort(envelopes);
    for (const auto& [rowType, source] : envelopes)
        context.AddLabel("T=" + rowType + ", SRC:" + Path(source).filename().string());
}

}  // namespace

void DatabaseEntryMenuPage::Draw(DatabaseService& service, DebugMenuContext& context) {
    if (const auto providers = context.AddCategory("Providers")) {
        for (auto& provider : service.GetAllProviders()) DrawProvider(provider, context);
    }
    if (const auto entries = context.AddCategory("Loaded Entries")) {
        // Sorts the types by name for display and points at their tables instead of copying them.
        std::map<std::string_view, const TableRows<IDatabaseEntry>*> types;
        for (const auto& [type, rows] : RowsByType(RowsOfDatabase(service))) types[type->Name()] = &rows;
        for (const auto& [name, rows] : types) {
            // A drawer is made when its type is first opened and is kept for later calls.
            if (const auto type = context.AddCategory(name)) rowDrawers[name].Draw(context, *rows);
        }
    }
    if (const auto contents = context.AddCategory("Builder content"))
        contentDrawer.Draw(context, ContentsById(service.Content()) | std::views::values);
}

void DatabaseEntryMenuPage::RowDrawer::DrawEntry(DebugMenuContext& context,
                                                 const TableRow<IDatabaseEntry>& row) {
    // Shown in three parts: the upper 32 bits, the next 16 and the lowest 16. 0x2A00010003 gives
    // [2A:0001-0003]. When the lowest part is zero, four spaces take its place, so the width stays
    // the same.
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
