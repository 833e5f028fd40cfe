#pragma once

#include "core/debug/unique_id_entry_drawer.h"
#include "data/database/database_service.h"

namespace Velmora {

// The static tables: their rows by type, and the contents that the game made of them.
class DatabaseEntryMenuPage : public DebugMenuPageOf<DatabaseService> {
public:
    DatabaseEntryMenuPage() : DebugMenuPageOf("Database Service") {}
    void Draw(DatabaseService& service, DebugMenuContext& context) override;

private:
    class RowDrawer : public UniqueIdEntryDrawer<TableRow<IDatabaseEntry>> {
        UniqueId GetUniqueId(const TableRow<IDatabaseEntry>& row) const override { return row->UniqueIdT(); }
        void DrawEntry(DebugMenuContext& context, const TableRow<IDatabaseEntry>& row) override;
    };
    class ContentDrawer : public UniqueIdEntryDrawer<ContentPointer> {
        UniqueId GetUniqueId(const ContentPointer& content) const override { return content->GetUniqueId(); }
        void DrawEntry(DebugMenuContext& context, const ContentPointer& content) override;
    };

    std::map<std::string_view, RowDrawer> rowDrawers;  // by row type
    ContentDrawer contentDrawer;
};

}  // namespace Velmora
