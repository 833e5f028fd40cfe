#pragma once

#include <memory>

#include "store/database/database_component.h"
#include "store/database/json.h"

namespace Velmora {

// A file of the form {"Data": {"7": {"Uid": 7, ...}, ...}}, whose rows keep the file's order. A row is a record
// with a Describe function; if it has a member `uid`, that must be its key. Rows are shared, so one that a view
// still shows outlives a table that the backend has replaced.
template <class Row>
class TableComponent : public BaseDatabaseComponent {
public:
    using Rows = OrderedMap<int, std::shared_ptr<Row>>;
    using BaseDatabaseComponent::BaseDatabaseComponent;

    const Rows& TypedData() const { return data; }  // empty until it is loaded

protected:
    // What else makes a table unusable. Throw an Error.
    virtual void VerifyData(const Rows& rows) const {}

private:
    void Read(const TextNode& file, FieldContext& context) final {
        const TextNode* entries = file.Find("Data") ? file.Find("Data") : file.Find("data");
        if (!entries || !entries->HasEntries()) file.Fail("there is no 'Data' with rows by their numbers");
        Rows rows;
        for (const auto& [name, text] : entries->Entries()) {
            const int uid = ReadMapKey<int>(name, text);
            if (!text.HasEntries()) text.Fail("row " + name + " has no members");
            const auto row = std::make_shared<Row>();
            FieldKind<Row>::Read(*row, text, context);
            if constexpr (requires { row->uid == uid; }) {
                if (row->uid != uid) text.Fail("row " + name + " has another Uid");
            }
            if (!rows.emplace(uid, row).second) text.Fail("row " + name + " is there twice");
        }
        try {
            VerifyData(rows);
        } catch (const Error& error) {
            file.Fail(error.what());
        }
        data = std::move(rows);
    }

    Rows data;
};

}  // namespace Velmora
