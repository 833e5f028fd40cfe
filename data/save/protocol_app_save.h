#pragma once

#include "data/save/app_save.h"
#include "schema/message/descriptor.h"
#include "schema/records/versioned_data.h"
#include "schema/save/format_version.h"

namespace Velmora {

namespace Detail {

template <class Record>
class ProtocolRecord : public AppSave {
public:
    std::string Filename() const override { return std::string(Record::descriptor.Name()); }
    std::uint32_t FormatVersion() const override { return FormatVersionOf<Record>; }
    std::int32_t LoadedHashId() const override { return data.hashId; }
    std::uint32_t LoadedVersion() const override { return data.version; }

    // What the record belongs to stays: it may be part of the record's name.
    void CreateCleanData() override {
        Record clean(FormatVersion());
        if constexpr (requires { clean.SetDefaults(); }) clean.SetDefaults();
        if constexpr (requires { clean.uniqueId; }) clean.uniqueId = data.uniqueId;
        if constexpr (requires { clean.cityId; }) clean.cityId = data.cityId;
        if constexpr (requires { clean.type; }) clean.type = data.type;
        data = std::move(clean);
    }

    bool TrySave(RawSave& save) const override {
        // The next load would run every upgrade over today's data.
        if (data.version == 0 && FormatVersion() > 0) throw StateError(Filename() + " has no version");
        if (save.format == RawSave::FormatType::Byte) {
            save.byteData = data.Serialize();
        } else if (save.format == RawSave::FormatType::String) {
            save.stringData = data.ToString();
        } else {
            return false;
        }
        return true;
    }

    bool TryLoad(const RawSave& save) override {
        if (!save.IsValid()) return false;
        data = save.format == RawSave::FormatType::Byte ? Parse<Record>(*save.Data())
                                                        : ParseJson<Record>(*save.Data());
        return true;
    }

    Record data{FormatVersionOf<Record>};
};

template <class Record>
concept HasPlainUpgrade = requires(Record& record) { record.Upgrade(0u); };

}  // namespace Detail

// A save record whose data is one protobuf message. Derive from it to copy a feature's state in and out:
//
//   class GiftAppSave : public ProtocolAppSave<GiftSave> { void AddToSave(...); void LoadTo(...); };
//
// Clean data and upgrades are the message's own, where it has any.
template <class Record>
class ProtocolAppSave : public Detail::ProtocolRecord<Record> {
public:
    void Upgrade(std::uint32_t previous, std::uint32_t next) override {
        if constexpr (Detail::HasPlainUpgrade<Record>) this->data.Upgrade(previous);
    }
};

// Upgrades that need to know more than the record, such as the time, have to be passed on by the subclass.
template <class Record>
    requires(requires { &Record::Upgrade; } && !Detail::HasPlainUpgrade<Record>)
class ProtocolAppSave<Record> : public Detail::ProtocolRecord<Record> {
public:
    void Upgrade(std::uint32_t previous, std::uint32_t next) override = 0;
};

// A record of which each city, or other owner, has its own: "Paris_CityLevelSave". If the message has a field for the
// owner, `cityId` or `uniqueId`, it is filled.
template <class Record>
class OwnedAppSave : public ProtocolAppSave<Record> {
public:
    explicit OwnedAppSave(const UniqueId& owner) : owner(owner) {
        if constexpr (requires { this->data.cityId; })
            this->data.cityId = this->SaveUniqueId(owner);
        else if constexpr (requires { this->data.uniqueId; })
            this->data.uniqueId = this->SaveUniqueId(owner);
        this->CreateEmpty();
    }

    const UniqueId& Owner() const { return owner; }
    std::string Filename() const override {
        return owner.RawValue() + "_" + ProtocolAppSave<Record>::Filename();
    }

private:
    const UniqueId owner;
};

}  // namespace Velmora
