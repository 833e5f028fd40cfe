/*
 * Compares the message code with protobuf's own library and pins down its bytes, JSON, equality
 * and errors. Two tests sweep over AllMessages: Protobuf creates a dynamic message of the same
 * name from the schema files, Filler puts a value into its fields, and the resulting bytes are fed
 * to our type. The remaining tests use small messages with handwritten bytes or JSON. The sweeps
 * read schema/proto by a relative path, so the working directory matters.
 */
#include "schema/message/message.h"

#include <fmt/format.h>
#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include "schema/database/basic_infos.h"
#include "schema/database/building_infos.h"
#include "schema/database/building_rating_upgrade_per_level.h"
#include "schema/database/instance_count_per_level.h"
#include "schema/database/metrics_city.h"
#include "schema/message/descriptor.h"
#include "schema/save/auction_house/room_database.h"
#include "schema/save/bots/bot_provider_save.h"
#include "schema/save/player/player_save.h"
#include "schema/save/shop/shop_save.h"

namespace Velmora {

namespace {

namespace pb = google::protobuf;

std::string Hex(std::string_view bytes) {
    std::string text;
    // The cast keeps a byte like 0xFF from printing as -1 where char is signed.
    for (const char byte : bytes)
        text += fmt::format("{}{:02X}", text.empty() ? "" : " ", static_cast<std::uint8_t>(byte));
    return text;
}

// Takes ints so that values above 0x7F can stand in the braces, and keeps zero bytes, at which a
// plain C string would end.
std::string Bytes(std::initializer_list<int> values) {
    return {values.begin(), values.end()};
}

// The schema files as protobuf's own library understands them.
class Protobuf {
public:
    Protobuf() : importer(&tree, nullptr) {
        tree.MapPath("", "schema/proto");
        tree.MapPath("", PROTOBUF_FOLDER);
        for (const auto& entry : std::filesystem::recursive_directory_iterator("schema/proto")) {
            if (entry.path().extension() == ".proto") {
                // The name must be the path relative to the mapped root with forward slashes, as
                // import statements spell it. The result isn't checked here: a type that failed to
                // load shows up as null from New.
                importer.Import(std::filesystem::relative(entry.path(), "schema/proto").generic_string());
            }
        }
    }

    // Null for an unknown name. The messages depend on the factory, so they must be destroyed
    // before this object.
    std::unique_ptr<pb::Message> New(std::string_view fullName) {
        const pb::Descriptor* type = importer.pool()->FindMessageTypeByName(std::string(fullName));
        return std::unique_ptr<pb::Message>(type ? factory.GetPrototype(type)->New() : nullptr);
    }

private:
    // The order of these members matters: the importer holds a pointer to the tree, and the
    // factory uses the importer's pool. They are destroyed in reverse.
    pb::compiler::DiskSourceTree tree;
    pb::compiler::Importer importer;
    pb::DynamicMessageFactory factory{importer.pool()};
};

// Sets every field that there is, each number differently.
class Filler {
public:
    void Fill(pb::Message& message) {
        const pb::Descriptor& type = *message.GetDescriptor();
        // An Any gets a type that nobody knows and a well-formed value, field 1 holding the number
        // 1, instead of the arbitrary texts that its two fields would get otherwise.
        if (type.full_name() == "google.protobuf.Any") {
            SetString(message, "type_url", "x/Velmora.Unheard");
            SetString(message, "value", "\x08\x01");
            return;
        }
        for (int i = 0; i < type.field_count(); ++i) {
            const pb::FieldDescriptor& field = *type.field(i);
            // The first field of a map entry is its key. Int32 keys stay positive, whereas other
            // int32 values are negative when the counter is even: 4 as a key, -4 elsewhere.
            const bool isKey = type.options().map_entry() && i == 0;
            for (int count = field.is_repeated() ? 3 : 1; count > 0; --count) Fill(message, field, isKey);
        }
    }

private:
    static void SetString(pb::Message& message, const std::string& field, const std::string& text) {
        message.GetReflection()->SetString(&message, message.GetDescriptor()->FindFieldByName(field), text);
    }

    void Fill(pb::Message& message, const pb::FieldDescriptor& field, bool isKey) {
        const pb::Reflection& access = *message.GetReflection();
        // Counts on across fields, messages and types and is 1 at the first use. The values made
        // from it are never zero, because a plain field with its default value wouldn't be written
        // and so would test nothing.
        ++next;
        const auto set = [&](auto single, auto repeated, auto value) {
            field.is_repeated() ? (access.*repeated)(&message, &field, value)
                                : (access.*single)(&message, &field, value);
        };
        using R = pb::Reflection;
        switch (field.cpp_type()) {
            case pb::FieldDescriptor::CPPTYPE_INT32:
                set(&R::SetInt32, &R::AddInt32, next % 2 || isKey ? next : -next);
                break;
            // The shift takes the value out of 32-bit range: the counter 1 gives -8589934592.
            case pb::FieldDescriptor::CPPTYPE_INT64:
                set(&R::SetInt64, &R::AddInt64, -(std::int64_t(next) << 33));
                break;
            case pb::FieldDescriptor::CPPTYPE_UINT32:
                set(&R::SetUInt32, &R::AddUInt32, UINT32_MAX - next);
                break;
            case pb::FieldDescriptor::CPPTYPE_UINT64:
                set(&R::SetUInt64, &R::AddUInt64, UINT64_MAX - next);
                break;
            case pb::FieldDescriptor::CPPTYPE_BOOL:
                set(&R::SetBool, &R::AddBool, true);
                break;
            case pb::FieldDescriptor::CPPTYPE_FLOAT:
                set(&R::SetFloat, &R::AddFloat, float(next) + 0.1f);
                break;
            case pb::FieldDescriptor::CPPTYPE_DOUBLE:
                set(&R::SetDouble, &R::AddDouble, -next - 0.1);
                break;
            // Gives 1 to 60, whether or not the enumeration names that number.
            case pb::FieldDescriptor::CPPTYPE_ENUM:
                set(&R::SetEnumValue, &R::AddEnumValue, 1 + next % 60);
                break;
            // Mixes a letter outside ASCII, a quote and up to 199 more characters. With the
            // counter at 120 the text has 9 + 3 + 120 = 132 bytes, so its size takes two bytes on
            // the wire instead of one.
            case pb::FieldDescriptor::CPPTYPE_STRING: {
                const std::string text = "häuser \"" + std::to_string(next) + std::string(next % 200, 'x');
                field.is_repeated() ? access.AddString(&message, &field, text)
                                    : access.SetString(&message, &field, text);
                break;
            }
            // Goes down without a limit, so a message type that contained itself would never end
            // here.
            case pb::FieldDescriptor::CPPTYPE_MESSAGE:
                Fill(field.is_repeated() ? *access.AddMessage(&message, &field)
                                         : *access.MutableMessage(&message, &field));
                break;
        }
    }

    int next = 0;
};

// Protobuf's bytes are the reference: our message must reproduce them after reading them directly
// and again after a detour through JSON. Clones, unknown fields and merging are checked on the
// same filled message.
TEST(Message, EveryTypeGoesRoundAndAgreesWithProtobuf) {
    Protobuf protobuf;
    Filler filler;
    int messages = 0;
    for (const MessageDescriptor* type : AllMessages()) {
        SCOPED_TRACE(type->fullName);
        const auto theirs = protobuf.New(type->fullName);
        ASSERT_TRUE(theirs);
        filler.Fill(*theirs);
        std::string bytes = theirs->SerializeAsString();
        const auto ours = type->New();
        ours->MergeFrom(bytes);
        EXPECT_EQ(Hex(ours->Serialize()), Hex(bytes));  // the order of maps included
        EXPECT_EQ(*ours->Clone(), *ours);
        EXPECT_EQ(ours->Clone()->GetHashCode(), ours->GetHashCode());

        if (ours->ToString().find("@value") == std::string::npos) {  // protobuf has no form for unknown types
            const auto theirsFromJson = protobuf.New(type->fullName);
            EXPECT_TRUE(pb::util::JsonStringToMessage(ours->ToString(), theirsFromJson.get()).ok());
            EXPECT_TRUE(pb::util::MessageDifferencer::Equals(*theirsFromJson, *theirs)) << ours->ToString();
        }
        const auto fromJson = type->New();
        fromJson->MergeFromJson(ours->ToString());
        EXPECT_EQ(fromJson->ToString(), ours->ToString());
        EXPECT_EQ(Hex(fromJson->Serialize()), Hex(bytes));

        // The tag 0xFA 0x3E is 122 + 62 * 128 = 8058, which is 1007 * 8 + 2: field 1007 with wire
        // type 2, followed by the size 2.
        const std::string unknown = Bytes({0xFA, 0x3E, 2, 'h', 'i'});  // a text in field 1007
        const auto extended = type->New();
        extended->MergeFrom(unknown + bytes);
        // The unknown field went in first and comes out last, because known fields are written
        // before the kept unknown ones.
        EXPECT_EQ(Hex(extended->Serialize()), Hex(bytes + unknown));
        EXPECT_FALSE(*extended == *ours);

        // Merging from a message has to bring its unknown fields along, or the two would differ.
        const auto merged = type->New();
        merged->MergeFrom(*extended);
        EXPECT_EQ(*merged, *extended);
        ++messages;
    }
    // Without this an empty or shortened AllMessages would let the test pass unnoticed.
    EXPECT_GT(messages, 300);
}

TEST(Message, WritesExactBytes) {
    BasicInfos row;
    EXPECT_EQ(row.Serialize(), "");
    row.uniqueId = "abc";
    row.tier = 3;
    // 0A is field 1 with wire type 2, followed by the size 3 and the text; 20 is field 4 as a
    // number. The table below wraps these seven bytes as its own field 1, hence 0A 07.
    EXPECT_EQ(Hex(row.Serialize()), "0A 03 61 62 63 20 03");
    BasicInfosDatabase table;
    table.list.push_back(row);
    EXPECT_EQ(Hex(table.Serialize()), "0A 07 0A 03 61 62 63 20 03");
    row = {};
    row.tier = -1;
    // A negative int32 is extended to 64 bits before it is written, so -1 takes ten bytes after
    // the tag.
    EXPECT_EQ(Hex(row.Serialize()), "20 FF FF FF FF FF FF FF FF FF 01");
    EXPECT_EQ(Hex(RoomDatabase(1).Serialize()), "08 A8 E0 EF E7 FB FF FF FF FF 01 10 01");

    InstanceCountPerLevel counts;
    counts.maxInstancesList = {1, 2};
    // Repeated numbers are packed: one tag for field 2, the size 2, then both values.
    EXPECT_EQ(Hex(counts.Serialize()), "12 02 01 02");
}

TEST(Message, ReadsWhatOthersMayWrite) {
    // The same list arrives as a single number, a packed pair and another single number. All three
    // are appended in the order of the bytes.
    const auto counts = Parse<InstanceCountPerLevel>(Bytes({0x10, 1, 0x12, 2, 2, 3, 0x10, 4}));
    EXPECT_EQ(counts.maxInstancesList, (std::vector<std::int32_t>{1, 2, 3, 4}));

    // A number that the enumeration doesn't name stays.
    const auto building = Parse<BuildingInfos>(Bytes({0x10, 42}));
    EXPECT_EQ(building.type, 42);
    EXPECT_EQ(Hex(building.Serialize()), "10 2A");
    EXPECT_EQ(building.ToString(), R"({ "type": 42 })");

    // Known number, unexpected wire type; and a group. Both are kept, grouped by number.
    const auto odd = Parse<BasicInfos>(Bytes({0x3B, 0x08, 1, 0x3C, 0x22, 1, 'x', 0x20, 2}));
    EXPECT_EQ(odd.tier, 2);
    // 22 is field 4 as a text although tier is a number, and 3B to 3C is a group in field 7. The
    // known tier comes first, then field 4, then field 7, though the group was read first.
    EXPECT_EQ(Hex(odd.Serialize()), "20 02 22 01 78 3B 08 01 3C");

    // The same message field twice is merged; the last of two equal keys wins and keeps the place of the
    // first.
    const auto player = Parse<PlayerSave>(Bytes({}));
    EXPECT_EQ(player, PlayerSave());
    // The three entries are {7: 1}, {5: no value} and {7: 9}, the last with its value before its
    // key. So 7 stays in front with 9, and 5 gets 0.
    const auto shop = Parse<ShopSave>(Bytes({0x1A, 4, 8, 7, 16, 1, 0x1A, 2, 8, 5, 0x1A, 4, 16, 9, 8, 7}));
    ASSERT_EQ(shop.itemTimers.size(), 2u);
    EXPECT_EQ(shop.itemTimers.begin()->second, 9);
    EXPECT_EQ(shop.itemTimers.at(5), 0);
}

TEST(Message, ComparesMapsInAnyOrder) {
    ShopSave a, b;
    a.itemTimers = {{1, 10}, {2, 20}};
    b.itemTimers = {{2, 20}, {1, 10}};
    EXPECT_EQ(a, b);
    EXPECT_EQ(a.GetHashCode(), b.GetHashCode());
    // Merely naming the key inserts it with 0, and an entry with a default value still makes the
    // maps differ.
    b.itemTimers[3];
    EXPECT_FALSE(a == b);
}

// Ordinary comparison would call -0.0 equal to 0.0 and NaN unequal to itself; by bits both answers
// turn round.
TEST(Message, ComparesFloatsByTheirBits) {
    MetricsCity zero, negative, none, sameNone;
    negative.wealthModifier = -0.0f;
    EXPECT_FALSE(negative == zero);
    // A clone made by way of the bytes would lose the sign, since the next check shows that
    // nothing is written.
    EXPECT_EQ(*negative.Clone(), negative);
    EXPECT_EQ(negative.Serialize(), "");  // as good as not set
    none.wealthModifier = sameNone.wealthModifier = std::numeric_limits<float>::quiet_NaN();
    EXPECT_EQ(none, sameNone);
    EXPECT_EQ(none.ToString(), R"({ "wealthModifier": "NaN" })");

    BuildingRatingUpgradePerLevel ratings;
    // An element of a list can't be left out like a single field, so here -0.0 is written, with
    // its sign.
    ratings.ratingList = {-0.0f, 0.1f};
    EXPECT_EQ(ratings.ToString(), R"({ "ratingList": [ -0.0, 0.1 ] })");
    EXPECT_EQ(ParseJson<BuildingRatingUpgradePerLevel>(ratings.ToString()), ratings);
}

TEST(Message, MergingKeepsWhatTheOtherLeavesOut) {
    BasicInfos row, other;
    row.name = "x";
    row.tier = 2;
    other.uniqueId = "id";
    row.MergeFrom(other);
    EXPECT_EQ(row.ToString(), R"({ "uniqueId": "id", "name": "x", "tier": 2 })");
    // Merging a message of another type must leave the row's name alone.
    row.MergeFrom(BuildingInfos());
    EXPECT_EQ(row.name, "x");
}

TEST(Message, RefusesBrokenBytes) {
    // The number without end has eleven bytes where ten are the limit. The enormous size is 2^64 -
    // 1, so adding it to a position would wrap around. The last case opens 100,000 groups inside
    // each other and has to end in an exception rather than exhaust the stack.
    const std::pair<const char*, std::string> cases[] = {
        {"field number 0", Bytes({0x02, 0})},
        {"number without end", Bytes({0x20, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1})},
        {"size beyond the end", Bytes({0x0A, 5, 'a'})},
        {"enormous size", Bytes({0x0A, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1})},
        {"end of a group that never began", Bytes({0x3C})},
        {"group without end", Bytes({0x3B, 8, 1})},
        {"wire type 6", Bytes({0x3E})},
        {"groups without bottom", std::string(100'000, 0x3B)},
    };
    for (const auto& [name, bytes] : cases)
        EXPECT_THROW(Parse<BasicInfos>(bytes), InvalidMessageError) << name;
}

TEST(Message, BytesCutAnywhereAreAnErrorOrAShorterMessage) {
    Protobuf protobuf;
    Filler filler;
    for (const MessageDescriptor* type : AllMessages()) {
        SCOPED_TRACE(type->fullName);
        const auto theirs = protobuf.New(type->fullName);
        filler.Fill(*theirs);
        const std::string bytes = theirs->SerializeAsString();
        // Tries at most 100 cuts per message: 250 bytes give steps of 3 and 84 cuts.
        for (std::size_t size = 0; size < bytes.size(); size += 1 + bytes.size() / 100) {
            // A copy of its own size, so that the sanitizer sees a read beyond it.
            const std::vector<char> cut(bytes.begin(), bytes.begin() + size);
            const std::string_view given(cut.data(), cut.size());
            const auto message = type->New();
            // A cut between two fields leaves a valid shorter message, which must write back the
            // very bytes it was given. Elsewhere InvalidMessageError is the accepted outcome, and
            // another exception fails the test.
            try {
                message->MergeFrom(given);
                EXPECT_EQ(Hex(message->Serialize()), Hex(given));
            } catch (const InvalidMessageError&) {
            }
        }
    }
}

TEST(Message, JsonHasTheFormOfProtobuf) {
    PlayerSave player(2);
    // A zero is left out of the JSON, so the expected text needs no hashId.
    player.hashId = 0;
    player.playerId = "\"ä\n";
    player.lastDayServerTimestamp =
        Timestamp::FromDateTime(DateTime(2021, 3, 28, 14, 5, 0, DateTimeKind::Utc));
    EXPECT_EQ(player.ToString(),
              R"({ "version": 2, "playerId": "\"ä\n", "lastDayServerTimestamp": "2021-03-28T14:05:00Z" })");
    EXPECT_EQ(ParseJson<PlayerSave>(player.ToString()), player);

    BotProviderSave bots;
    bots.customData = Any::Pack(player);
    EXPECT_NE(bots.ToString().find(R"("@type": "type.googleapis.com/Velmora.PlayerSave", "version": 2)"),
              std::string::npos);
    EXPECT_EQ(ParseJson<BotProviderSave>(bots.ToString()), bots);
    EXPECT_EQ(*bots.customData->Unpack<PlayerSave>(), player);
    // With an unknown type the content can't be shown as fields, yet the JSON must still lead back
    // to an equal message.
    bots.customData->type_url = "x/Unheard";
    EXPECT_EQ(ParseJson<BotProviderSave>(bots.ToString()), bots);

    // A number may come as a text, and null counts as a field that isn't there.
    EXPECT_EQ(ParseJson<BasicInfos>(R"({"tier": "2", "name": null})").tier, 2);
    EXPECT_EQ(ParseJson<Timestamp>(R"("1970-01-01T00:00:01.000000017Z")").nanos, 17);
    // 2.5 is not whole and 3000000000 exceeds the int32 limit of 2147483647, so neither may be
    // rounded or cut to fit.
    for (const char* broken : {"{", "[]", R"({"unheard": 1})", R"({"tier": 2.5})", R"({"tier": 3000000000})",
                               R"({"tier": {}})", R"({"name": 1})"}) {
        EXPECT_THROW(ParseJson<BasicInfos>(broken), InvalidMessageError) << broken;
    }
    // Brackets nested this deep must be refused with an exception before the recursion can use up
    // the stack.
    constexpr int depth = 200'000;
    const std::string deep = std::string(depth, '[') + std::string(depth, ']');
    EXPECT_THROW(ParseJson<BasicInfos>(deep), InvalidMessageError);
}

}  // namespace

}  // namespace Velmora
