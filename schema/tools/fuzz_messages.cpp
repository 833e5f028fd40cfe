// Throws damaged bytes at every message: build schema_fuzzer, then run it with a folder for what it finds and
// -max_total_time=300. The first two bytes of an input choose the message and whether it comes as JSON.
#include <cstdlib>

#include "schema/message/descriptor.h"
#include "schema/message/message.h"
#include "schema/records/save_unpacker.h"
#include "schema/tables/database_container.h"

using namespace Velmora;

// The reading code is in here twice: once more in the library.
extern "C" const char* __asan_default_options() {
    return "detect_odr_violation=0:verify_asan_link_order=0";
}

static void Require(bool condition, const MessageDescriptor& type, const char* what) {
    if (condition) return;
    std::fprintf(stderr, "%s %s\n", std::string(type.fullName).c_str(), what);
    std::abort();
}

static void TryMessage(const MessageDescriptor& type, std::string_view input, bool isJson) {
    const auto message = type.New();
    isJson ? message->MergeFromJson(input) : message->MergeFrom(input);

    // Whatever could be read must survive being written.
    const std::string bytes = message->Serialize();
    const auto again = type.New();
    again->MergeFrom(bytes);
    Require(again->Serialize() == bytes, type, "changes when it is written again");
    Require(*message->Clone() == *message, type, "differs from its clone");
    const std::string json = message->ToString();
    const auto fromJson = type.New();
    fromJson->MergeFromJson(json);
    Require(fromJson->ToString() == json, type, "changes in JSON");
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    if (size < 2) return 0;
    const std::size_t choice = data[0] | data[1] << 8;
    const std::string_view input(reinterpret_cast<const char*>(data) + 2, size - 2);
    const auto types = AllMessages();
    try {
        if (choice == 0xFFFF) {
            SaveUnpackerHelper::TryUnpack(input);
            const auto container = ProtocolDatabaseContainer::CreateInstance(input);
            if (container) DatabaseUnpackerHelper::TryUnpack(*container);
        } else {
            TryMessage(*types[choice / 2 % types.size()], input, choice % 2);
        }
    } catch (const InvalidMessageError&) {
    }
    return 0;
}
