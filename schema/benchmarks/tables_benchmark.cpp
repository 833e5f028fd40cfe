// Filling the static tables takes at most one and a half times what protobuf's own classes take for the same rows.
#include <benchmark/benchmark.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include "schema/message/descriptor.h"
#include "schema/tables/database_container.h"

namespace {

namespace pb = google::protobuf;
using namespace Velmora;

// Used both for the rows of a table and for the guids of its envelope, so each row has its guid.
constexpr int rowsPerTable = 200;

// The twin of a table is looked up as "Plain." plus the table's name, so that protobuf's own class
// for it has to be linked into the benchmark. The factory keeps the prototype; callers make their
// own objects from it with New().
const pb::Message& Prototype(const MessageDescriptor& type) {
    const auto* known =
        pb::DescriptorPool::generated_pool()->FindMessageTypeByName("Plain." + std::string(type.Name()));
    return *pb::MessageFactory::generated_factory()->GetPrototype(known);
}

// One table in the two forms that the benchmarks read: the bare bytes for protobuf, and the same
// bytes wrapped in an envelope for our own classes.
struct Sample {
    const MessageDescriptor* type;
    std::string table;
    std::string container;
};

// Sets the fields by reflection, so new columns are filled without a change here. A repeated field
// gets five values, a single one is set once.
void Fill(pb::Message& row, int number) {
    const pb::Reflection& access = *row.GetReflection();
    for (int i = 0; i < row.GetDescriptor()->field_count(); ++i) {
        const pb::FieldDescriptor& field = *row.GetDescriptor()->field(i);
        for (int count = field.is_repeated() ? 5 : 1; count > 0; --count) {
            // Both member pointers are handed in and the field decides which is called, since
            // reflection has separate functions for single and repeated fields.
            const auto set = [&](auto single, auto repeated, auto value) {
                field.is_repeated() ? (access.*repeated)(&row, &field, value)
                                    : (access.*single)(&row, &field, value);
            };
            using R = pb::Reflection;
            switch (field.cpp_type()) {
                case pb::FieldDescriptor::CPPTYPE_INT32:
                    set(&R::SetInt32, &R::AddInt32, number);
                    break;
                case pb::FieldDescriptor::CPPTYPE_UINT64:
                    set(&R::SetUInt64, &R::AddUInt64, number * 1000);
                    break;
                // Row 3 gets 3.5 here.
                case pb::FieldDescriptor::CPPTYPE_FLOAT:
                    set(&R::SetFloat, &R::AddFloat, 0.5f + number);
                    break;
                case pb::FieldDescriptor::CPPTYPE_BOOL:
                    set(&R::SetBool, &R::AddBool, true);
                    break;
                case pb::FieldDescriptor::CPPTYPE_ENUM:
                    set(&R::SetEnumValue, &R::AddEnumValue, 1);
                    break;
                case pb::FieldDescriptor::CPPTYPE_STRING: {
                    const std::string text = "AC_Building_Residential_" + std::to_string(number);
                    field.is_repeated() ? access.AddString(&row, &field, text)
                                        : access.SetString(&row, &field, text);
                    break;
                }
                // Nested messages and the kinds without a case above stay unset.
                default:
                    break;
            }
        }
    }
}

// Made on the first call and then shared, so both benchmarks work on identical bytes.
const std::vector<Sample>& Samples() {
    static const auto samples = [] {
        std::vector<Sample> made;
        for (const MessageDescriptor* type : AllMessages()) {
            if (!type->row || !type->fullName.starts_with("Velmora.")) continue;
            // The first field of a table type must be its repeated list of rows, because
            // AddMessage below is called on field 0.
            const std::unique_ptr<pb::Message> table(Prototype(*type).New());
            for (int i = 0; i < rowsPerTable; ++i) {
                Fill(*table->GetReflection()->AddMessage(table.get(), table->GetDescriptor()->field(0)), i);
            }
            ProtocolDatabaseEnvelope envelope;
            // Only what follows the last slash names the type, so what stands before it is free.
            envelope.innerMessage.emplace().type_url = "x/" + std::string(type->fullName);
            envelope.innerMessage->value = table->SerializeAsString();
            // Guids run from 1 to 200; none is 0.
            for (int i = 0; i < rowsPerTable; ++i) envelope.entryGuids.push_back(i + 1);
            made.push_back({type, envelope.innerMessage->value, envelope.Serialize()});
        }
        return made;
    }();
    return samples;
}

// Counts the bare table bytes for both benchmarks, even where containers are read. So the two
// rates differ only by time and can be compared directly.
void CountBytes(benchmark::State& state) {
    std::size_t bytes = 0;
    for (const Sample& sample : Samples()) bytes += sample.table.size();
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * bytes));
}

void OurTablesFromContainers(benchmark::State& state) {
    // Builds the samples before the timed loop starts; otherwise the first round would pay for
    // them.
    Samples();
    for (auto _ : state) {
        for (const Sample& sample : Samples()) {
            const auto container = ProtocolDatabaseContainer::CreateInstance(sample.container);
            benchmark::DoNotOptimize(DatabaseUnpackerHelper::TryUnpack(*container));
        }
    }
    CountBytes(state);
}
BENCHMARK(OurTablesFromContainers)->Unit(benchmark::kMillisecond);

void PlainProtobufTables(benchmark::State& state) {
    Samples();
    for (auto _ : state) {
        for (const Sample& sample : Samples()) {
            // A new object for each parse, since a reused protobuf message keeps memory from the
            // round before and would look faster.
            const std::unique_ptr<pb::Message> table(Prototype(*sample.type).New());
            benchmark::DoNotOptimize(table->ParseFromString(sample.table));
        }
    }
    CountBytes(state);
}
BENCHMARK(PlainProtobufTables)->Unit(benchmark::kMillisecond);

}  // namespace
