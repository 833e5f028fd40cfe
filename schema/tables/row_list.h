#pragma once

#include <memory>
#include <vector>

#include "schema/message/descriptor.h"
#include "schema/tables/database_entry.h"

namespace Velmora {

// The rows of a table without their type.
class AnyRowList {
public:
    explicit AnyRowList(const MessageDescriptor& type) : type(type) {}
    AnyRowList(const AnyRowList& other);
    AnyRowList(AnyRowList&& other) noexcept = default;
    AnyRowList& operator=(AnyRowList other);

    std::size_t size() const { return rows.size(); }
    bool empty() const { return rows.empty(); }
    void reserve(std::size_t count) { rows.reserve(count); }
    void clear() { rows.clear(); }
    IDatabaseEntryGuid& Add();

    const MessageDescriptor& type;
    std::vector<std::shared_ptr<IDatabaseEntryGuid>> rows;  // all of that type

    static const ListAccess access;
};

// The rows of a table, used like a vector. Each row is shared, because the database keeps rows for longer
// than their table; copying the list copies the rows.
template <class Row>
class RowList : public AnyRowList {
public:
    template <class Element>
    struct Iterator {
        using value_type = Row;
        using difference_type = std::ptrdiff_t;

        Element& operator*() const { return static_cast<Element&>(**place); }
        Element* operator->() const { return &**this; }
        Iterator& operator++() {
            ++place;
            return *this;
        }
        Iterator operator++(int) { return {place++}; }
        bool operator==(const Iterator&) const = default;

        const std::shared_ptr<IDatabaseEntryGuid>* place;
    };

    RowList() : AnyRowList(Row::descriptor) {}

    Row& emplace_back() { return static_cast<Row&>(Add()); }
    void push_back(const Row& row) { emplace_back() = row; }
    Row& operator[](std::size_t index) { return static_cast<Row&>(*rows[index]); }
    const Row& operator[](std::size_t index) const { return static_cast<const Row&>(*rows[index]); }

    Iterator<Row> begin() { return {rows.data()}; }
    Iterator<Row> end() { return {rows.data() + rows.size()}; }
    Iterator<const Row> begin() const { return {rows.data()}; }
    Iterator<const Row> end() const { return {rows.data() + rows.size()}; }
};

}  // namespace Velmora
