#pragma once

#include <cstdint>

#include "core/ids/unique_id.h"
#include "schema/message/message.h"

namespace Velmora {

// One row of a static table.
class IDatabaseEntry : public ProtocolMessage {
public:
    virtual UniqueId UniqueIdT() const = 0;  // the content it belongs to
    virtual std::uint64_t Guid() const = 0;  // 0 until its container gave it one
};

// What the database may do with a row. All rows are one of these.
class IDatabaseEntryGuid : public IDatabaseEntry {
public:
    std::uint64_t Guid() const final { return guid; }
    void SetGuid(std::uint64_t value) { guid = value; }

protected:
    IDatabaseEntryGuid() = default;
    // A copy is a new row without a number of its own.
    IDatabaseEntryGuid(const IDatabaseEntryGuid& other) : IDatabaseEntry(other) {}
    IDatabaseEntryGuid(IDatabaseEntryGuid&& other) noexcept = default;
    IDatabaseEntryGuid& operator=(const IDatabaseEntryGuid& other) {
        IDatabaseEntry::operator=(other);
        return *this;
    }

private:
    std::uint64_t guid = 0;
};

// A row that completes itself after loading. The database calls this once, before anybody reads the row.
class IUpgradable {
public:
    virtual ~IUpgradable() = default;
    virtual void Upgrade() = 0;
};

// The typed form of a row's text id, made at the first read and then kept. Copies start afresh.
class CachedUniqueId {
public:
    CachedUniqueId() = default;
    CachedUniqueId(const CachedUniqueId&) {}
    CachedUniqueId& operator=(const CachedUniqueId&) {
        id = UniqueId();
        return *this;
    }

    const UniqueId& Get(std::string_view text) const {
        if (id.Type() == UniqueIdType::None) id = UniqueId(text);
        return id;
    }

private:
    mutable UniqueId id;
};

}  // namespace Velmora
