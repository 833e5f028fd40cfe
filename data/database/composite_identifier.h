#pragma once

#include <functional>

#include "data/database/composite_content.h"

namespace Velmora {

// Whether a thing can be without a row.
enum class IdentifierStatus { Required, Optional };

// One kind of row that belongs to a thing.
struct TypeJoint {
    const MessageDescriptor* joiner;
    IdentifierStatus status = IdentifierStatus::Required;
    bool retrieveAll = false;  // all rows with the right id, not only the first
    // The row that names the id, when that isn't the thing's own.
    const MessageDescriptor* source = nullptr;
    std::function<UniqueId(const IDatabaseEntry&)> sourceId;
};

// Puts the rows of a thing into the fields that want them.
using RetrieveJoinData = std::function<void(const CompositeContent&)>;

// Whatever works with static data names its rows in one function:
//
//   struct PropertyModule {
//       TableRow<PropertyInfos> info;
//       TableRows<PackedContent> prices;
//       TableRow<NeighbourhoodUpgradePerLevel> bonus;
//
//       void Join(ICompositeIdentifier& identifier) {
//           identifier.Join(info);
//           identifier.Join(prices, IdentifierStatus::Optional);
//           identifier.JoinBy<PropertyInfos>(bonus, &PropertyInfos::NeighbourhoodBonusUniqueIdT);
//       }
//   };
//
// Called with a CompositeIdentifier this tells the database what to join; called with a reader of a finished
// content it fills the fields.
class ICompositeIdentifier {
public:
    virtual ~ICompositeIdentifier() = default;

    // Rows with the thing's own id. False when rows of this type are joined already.
    template <class Row>
    bool Join(TableRow<Row>& field, IdentifierStatus status = IdentifierStatus::Required) {
        return Add({&Row::descriptor, status}, Into(field));
    }
    template <class Row>
    bool Join(TableRows<Row>& field, IdentifierStatus status = IdentifierStatus::Required) {
        return Add({&Row::descriptor, status, true}, Into(field));
    }

    // Rows whose id stands in a row that was joined before.
    template <class Source, class Row, class Key>
    bool JoinBy(TableRow<Row>& field, Key key, IdentifierStatus status = IdentifierStatus::Required) {
        return Add({&Row::descriptor, status, false, &Source::descriptor, IdBy<Source>(key)},
                   JoinedInto(field));
    }
    template <class Source, class Row, class Key>
    bool JoinBy(TableRows<Row>& field, Key key, IdentifierStatus status = IdentifierStatus::Required) {
        return Add({&Row::descriptor, status, true, &Source::descriptor, IdBy<Source>(key)},
                   JoinedInto(field));
    }

protected:
    virtual bool Add(TypeJoint joint, const RetrieveJoinData& retrieve) = 0;

private:
    template <class Row>
    static RetrieveJoinData Into(TableRow<Row>& field) {
        return [&field](const CompositeContent& content) { field = content.Get<Row>(); };
    }
    template <class Row>
    static RetrieveJoinData Into(TableRows<Row>& field) {
        return [&field](const CompositeContent& content) { field = content.GetAll<Row>(); };
    }
    // Without the content's own BasicInfos, which no other row has named.
    template <class Row>
    static RetrieveJoinData JoinedInto(TableRow<Row>& field) {
        return [&field](const CompositeContent& content) {
            const TableRows<Row> rows = content.GetAllJoined<Row>();
            field = rows.empty() ? nullptr : rows.front();
        };
    }
    template <class Row>
    static RetrieveJoinData JoinedInto(TableRows<Row>& field) {
        return [&field](const CompositeContent& content) { field = content.GetAllJoined<Row>(); };
    }
    template <class Source, class Key>
    static auto IdBy(Key key) {
        return [key](const IDatabaseEntry& row) {
            return UniqueId(std::invoke(key, static_cast<const Source&>(row)));
        };
    }
};

// Tells the database how to join the rows of one kind of thing: of all whose BasicInfos name this template.
class CompositeIdentifier : public ICompositeIdentifier {
public:
    explicit CompositeIdentifier(UniqueId templateId) : templateId(templateId) {}

    const UniqueId& TemplateId() const { return templateId; }
    const std::vector<TypeJoint>& Joints() const { return joints; }

    // False once rows of one type were joined twice. The database then can't tell them apart.
    bool ConfirmAllJoinSucceeded() const { return joinOperationSucceeded; }

protected:
    bool Add(TypeJoint joint, const RetrieveJoinData& retrieve) override;

private:
    const UniqueId templateId;
    std::vector<TypeJoint> joints;
    bool joinOperationSucceeded = true;
};

}  // namespace Velmora
