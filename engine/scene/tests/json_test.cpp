/*
 * Checks that described records survive the way to JSON and back, and what reading does to a
 * record that already holds values. The records have no comparison of their own, so the round
 * trips compare the text written before with the text written after.
 */
#include "engine/scene/json.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

enum class Rank { Beginner, Master };

struct Score {
    std::string player;
    std::uint64_t points = 0;
    static void Describe(Description& score) {
        using Self = Score;
        score.Add<&Self::player, &Self::points>();
    }
};

struct Lobby {
    std::int64_t id = 0;
    float share = 0;
    bool isOpen = false;
    Rank rank = Rank::Beginner;
    std::vector<Score> scores;
    static void Describe(Description& lobby) {
        using Self = Lobby;
        lobby.Add<&Self::id, &Self::share, &Self::isOpen, &Self::rank, &Self::scores>();
    }
};

TEST(Json, RecordsComeBackAsTheyWere) {
    // Numbers at the edge: the id is one beyond 2^53, which a double can't hold, and the points
    // are the largest 64-bit value. Both have to pass digit for digit.
    const Lobby lobby{-9007199254740993,
                      0.1f,
                      true,
                      Rank::Master,
                      {{"Ann \"A\"\n\xF0\x9F\x98\x80", 18446744073709551615u}, {}}};
    const std::string text = WriteJson(lobby);
    // Enums are written as their number, so Master is 1. Quotes and line breaks are escaped, the
    // four bytes of the emoji are not.
    EXPECT_EQ(text,
              "{\"id\":-9007199254740993,\"share\":0.1,\"isOpen\":true,\"rank\":1,\"scores\":["
              "{\"player\":\"Ann \\\"A\\\"\\n\xF0\x9F\x98\x80\",\"points\":18446744073709551615},"
              "{\"player\":\"\",\"points\":0}]}");
    Lobby read;
    ReadJson(text, read);
    EXPECT_EQ(WriteJson(read), text);
}

struct Place {
    Vector3 point{0, 0, 0};
    Vector2Int cell{0, 0};
    std::array<int, 2> sizes{};
    static void Describe(Description& place) {
        using Self = Place;
        place.Add<&Self::point, &Self::cell, &Self::sizes>();
    }
};

TEST(Json, VectorsAreLists) {
    // As a float, 123456789 would become 123456792, so whole numbers must not pass through one.
    const Place place{{1, 0.1f, -3}, {123456789, -1}, {4, 5}};
    const std::string text = WriteJson(place);
    EXPECT_EQ(text, R"({"point":[1,0.1,-3],"cell":[123456789,-1],"sizes":[4,5]})");
    Place read;
    ReadJson(text, read);
    EXPECT_EQ(WriteJson(read), text);
}

TEST(Json, OnlyWhatTheTextHasChanges) {
    Lobby lobby{.id = 5, .share = 2, .scores = {{"Ann", 1}}};
    // A null leaves the id at 5, the unknown "news" is skipped with all it contains, and an empty
    // list does replace the old scores.
    ReadJson(R"({ "share": 1e-1, "id": null, "news": [{"a": {}}], "scores": [] })", lobby);
    EXPECT_EQ(lobby.id, 5);
    EXPECT_EQ(lobby.share, 0.1f);
    EXPECT_TRUE(lobby.scores.empty());
    for (const std::string& broken :
         {std::string(), std::string("<html>"), std::string("{\"id\": \"many\"}"), std::string("{\"id\": 1"),
          std::string("[1]"), std::string(100'000, '[')})
        EXPECT_THROW(ReadJson(broken, lobby), TextError) << broken.substr(0, 20);
}

}  // namespace
}  // namespace Velmora
