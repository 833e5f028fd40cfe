/*
 * Runs web calls against a test server and compares what their callbacks wrote into one string,
 * told. Answer picks the reply by how the request begins. Run clears the string, drives one
 * routine through two frames of the test game and returns what succeed or fail added. Since both
 * callbacks append, a call that reported twice would show up in the exact comparisons.
 */
#include "core/network/network_call.h"

#include <gmock/gmock.h>

#include "core/testing/test_game.h"
#include "engine/web/tests/test_server.h"

namespace Velmora {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

struct Guest {
    std::string name;
    int age = 18;
    // Only these two fields are read. The "shoes" in the server's answer has no field here and
    // does no harm, and the age that the answer lacks keeps its 18, hence "Ann 18".
    static void Describe(Description& guest) {
        using Self = Guest;
        guest.Add<&Self::name, &Self::age>();
    }
};

class NetworkCallTest : public testing::Test {
protected:
    // The path says what the server does.
    std::string Answer(const std::string& request) {
        lastRequest = request;
        if (request.starts_with("GET /guest")) return R"(200 {"name": "Ann", "shoes": 38})";
        if (request.starts_with("GET /text")) return "200 hello";
        // The body begins after the blank line that ends the headers: the 4 skips the characters
        // of "\r\n\r\n" itself.
        if (request.starts_with("POST /echo")) return "200 " + request.substr(request.find("\r\n\r\n") + 4);
        if (request.starts_with("GET /never")) return "";
        return "404 lost";
    }
    // Runs a routine to its end and answers what it called.
    std::string Run(Routine routine) {
        told.clear();
        const RoutineHandle handle = StartRoutine(owner, std::move(routine));
        EXPECT_EQ(told, "");  // never inside the call
        // The routine must be over after these two frames; the next line fails if it still runs.
        game.Step(2);
        EXPECT_FALSE(handle.IsRunning());
        return told;
    }
    NetworkCall::OnSuccess<Guest> succeed = [this](const Guest& guest) {
        told += guest.name + " " + std::to_string(guest.age);
    };
    NetworkCall::OnFailure fail = [this](const NetworkErrorResponse& response) { told += response.error; };

    std::string lastRequest;
    // Stands below lastRequest, which the handler writes to: members are destroyed in reverse
    // order, so the string outlives the server.
    TestServer server{[this](const std::string& request) { return Answer(request); }};
    std::string told;
    TestGame game;
    // Is taken from game and must therefore be declared after it. The tests use it only as a
    // component for routines to run on.
    Component& owner = game.Add<LocalMessageServiceProvider>("Owner");
};

TEST_F(NetworkCallTest, AnswersAreRecords) {
    EXPECT_EQ(Run(NetworkCall::Get<Guest>(server.Address("/guest"), succeed, fail)), "Ann 18");
    // The echo sends the posted record back, so the quotes in the name must survive both writing
    // and reading. The age 3 shows that the default 18 is overwritten.
    EXPECT_EQ(Run(NetworkCall::Post<Guest>(server.Address("/echo"), Guest{"Ben \"B\"", 3}, succeed, fail)),
              "Ben \"B\" 3");
    EXPECT_THAT(lastRequest, HasSubstr("Content-Type: application/json\r\n"));
    // Both callbacks may be null; the call still runs to its end.
    EXPECT_EQ(Run(NetworkCall::Get<Guest>(server.Address("/guest"), nullptr, nullptr)), "");
}

TEST_F(NetworkCallTest, EveryFailureIsToldOnce) {
    EXPECT_EQ(Run(NetworkCall::Get<Guest>(server.Address("/lost"), succeed, fail)),
              "The server answered with the status 404");
    // The status is 200 here, so the failure comes from parsing, and the message quotes the
    // address and the body.
    EXPECT_THAT(Run(NetworkCall::Get<Guest>(server.Address("/text"), succeed, fail)),
                StartsWith("Exception when parsing message for " + server.Address("/text") +
                           ".\nData received: hello\nException: "));
    // An exception from the success callback ends up in the failure callback, along with its text.
    succeed = [](const Guest&) { throw StateError("no room left"); };
    EXPECT_THAT(Run(NetworkCall::Get<Guest>(server.Address("/guest"), succeed, fail)),
                HasSubstr("\nException: no room left\nStackTrace: "));
    EXPECT_THAT(Run(NetworkCall::Get<Guest>(server.Address("/never"), 1, succeed, fail)),
                HasSubstr("timed out"));
    // The first letter is left out, so the match holds for a capital and a small one.
    EXPECT_THAT(Run(NetworkCall::Get<Guest>("file:///etc/hostname", succeed, fail)), HasSubstr("rotocol"));
}

TEST_F(NetworkCallTest, AStoppedCallIsSilent) {
    // Two ways to end a call early: stopping its handle, and destroying the object whose component
    // it runs on. Neither may reach a callback, even after three more frames.
    RoutineHandle handle =
        StartRoutine(owner, NetworkCall::Get<Guest>(server.Address("/guest"), succeed, fail));
    handle.Stop();
    StartRoutine(owner, NetworkCall::Get<Guest>(server.Address("/lost"), succeed, fail));
    owner.Object().Destroy();
    game.Step(3);
    EXPECT_EQ(told, "");
    // One that is still under way when everything ends.
    StartRoutine(NetworkCall::Get<Guest>(server.Address("/never"), succeed, fail));
}

}  // namespace
}  // namespace Velmora
