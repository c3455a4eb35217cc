// The real program, driven from outside.

#include <thread>

#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Files.h"
#include "engine/render/art/Bitmap.h"
#include "shell/startup/SceneTrampoline.h"
#include "standins/phone/Phone.h"
#include "support/driver/Requests.h"
#include "support/engine/ChildProcess.h"
#include "support/engine/Sandbox.h"

namespace Testing {
namespace {

using Engine::Json;
using testing::HasSubstr;

/// Returns the highest that a row of the list has been seen during the gesture: a short list springs back.
float ScrollUp(Wire& wire, const std::string& name, const std::string& row, float distance)
{
    const Json list = WaitFor(wire, name);
    // The gesture takes its item, start and end points from the list's own position, giving nine
    // keys from "ItemX" to "EndZ". Only "EndY" is then moved, which makes the drag vertical.
    Json drag{{"Name", name}, {"RenderInfo", list["RenderInfo"]}};
    for (const std::string point : {"Item", "Start", "End"}) {
        for (const std::string axis : {"X", "Y", "Z"}) {
            drag[point + axis] = list["Pos" + axis];
        }
    }
    drag["EndY"] = list["PosY"].get<float>() + distance;
    wire.Send(Request("Scroll", drag));

    float highest = std::numeric_limits<float>::lowest();
    // The game answers Scroll when the gesture is over, so listings asked for meanwhile show the
    // row in motion.
    Json answer = Ask(wire, "GetMessageHierarchy");
    // The misspelt key is the one the game sends and has to stay as it is. Two requests go out
    // before the first answer is read, and each pass adds one of both, so one answer is always
    // outstanding.
    while (answer["ResquestType"] != "Scroll") {
        // The row must appear in each listing, since the search result is dereferenced unchecked.
        highest = std::max(highest, FindNamed(answer["JsonGameObjectList"], row)->at("PosY").get<float>());
        answer = Ask(wire, "GetMessageHierarchy");
    }
    EXPECT_EQ(answer["TextResponseMessage"], "Pass");
    // The last listing is still on its way.
    wire.Receive();
    return highest;
}

class DriverTest : public testing::Test {
protected:
    void StartGame(int port, const Json& settings = Json::object())
    {
        // The accepted terms and the settings file are written before the process starts, so that
        // the game finds them and goes straight to its title screen.
        StandIns::Phone(StandIns::PhoneOptions{}).Store().Set(Tessarine::SceneTrampoline::TERMS_ACCEPTED_KEY, "True");
        Engine::Files::Write(Engine::Files::DataPath("settings.json"), settings.dump());
        // Starting another game replaces the process object of the earlier one.
        game.emplace("tessarine",
                     std::vector<std::string>{"--headless", "--size", "270x480", "--automation", std::to_string(port),
                                              "--data-dir", Engine::Files::DataDirectory()});
    }

    // Over a WebSocket the game connects to the test, so the wire must exist first to supply the
    // port. Over TCP the test connects to the game.
    void StartGameFor(const WebSocketWire& server, const std::string& trusted)
    {
        StartGame(server.Port(), {{"automation.host", "localhost"}, {"automation.trustedCertificates", trusted}});
    }

    void TourAndQuit(Wire& wire)
    {
        // The buttons lie on successive screens, so their order matters.
        for (const char* button : {"SettingsButton", "LegalButton", "UsageSharingButton"}) {
            Tap(wire, button);
        }
        const float firstRow = WaitFor(wire, "Explanation")["PosY"];
        EXPECT_GT(ScrollUp(wire, "ExplanationList", "Explanation", 200), firstRow);

        const std::string picture = Ask(wire, "Screenshot")["TextResponseMessage"];
        // The screenshot comes as Base64 text. Its height of 480 is that of the window size given
        // in StartGame.
        EXPECT_EQ(Engine::Bitmap::Decode(Engine::Crypto::FromBase64(picture).value()).value().Height(), 480);

        wire.Send(Request("Quit"));
        // Waiting for the process to end comes before reading the log, so the messages of its
        // shutdown are included.
        EXPECT_EQ(game->Wait(), 0);
        EXPECT_THAT(game->Log(), HasNoErrors());
    }

    // Empty until StartGame has run, and TourAndQuit dereferences it.
    std::optional<ChildProcess> game;
};

TEST_F(DriverTest, ToursTheGameOverTcp)
{
    const int port = FreePort();
    StartGame(port);
    TcpWire wire(port);
    TourAndQuit(wire);
}

TEST_F(DriverTest, ToursTheGameOverAWebSocket)
{
    WebSocketWire wire("localhost");
    StartGameFor(wire, wire.CertificateFile());
    ASSERT_TRUE(wire.Accept());
    TourAndQuit(wire);
}

TEST_F(DriverTest, TheGameRefusesACertificateThatIsUntrustedOrForAnotherHost)
{
    WebSocketWire untrusted("localhost");
    StartGameFor(untrusted, "");
    EXPECT_FALSE(untrusted.Accept());

    // This certificate is listed as trusted but names a host other than "localhost", to which
    // StartGameFor sends the game.
    WebSocketWire misnamed("elsewhere.example");
    StartGameFor(misnamed, misnamed.CertificateFile());
    EXPECT_FALSE(misnamed.Accept());
}

TEST_F(DriverTest, ADriverThatHasStoppedSendingGetsItsAnswersAndItsCoinsAreSaved)
{
    const int port = FreePort();
    StartGame(port);
    TcpWire wire(port);
    // A cheat sent before the game has finished starting would be turned down.
    WaitFor(wire, "SettingsButton");
    wire.Send(Request("KeepAlive"));
    wire.Send(Request("Cheat", {{"Command", "AddCoins"}, {"Parameter", "31137"}}));
    wire.Send(Request("Screenshot"));
    wire.EndSending();
    // The first message received belongs to the cheat, so KeepAlive gets no answer.
    EXPECT_THAT(wire.Receive().value(), HasSubstr(R"("ResquestType":"Cheat","TextResponseMessage":"Pass")"));
    // The starting 200 coins plus 31137 make 31337. The file is read as soon as the answer is in,
    // so the save must come before the answer.
    EXPECT_THAT(Engine::Files::Read(Engine::Files::DataPath("InventoryDatalocal.txt")).value(), HasSubstr("31337"));
    EXPECT_THAT(wire.Receive().value(), HasSubstr("Screenshot"));
    // Once the last answer is delivered, the game closes its side too.
    EXPECT_FALSE(wire.Receive());
}

TEST_F(DriverTest, ABadClientCostsOnlyItsOwnConnection)
{
    const int port = FreePort();
    StartGame(port);
    for (const std::string_view length :
         {std::string_view("\x01\x00\x10\x00", 4), std::string_view("\xff\xff\xff\xff")}) {
        TcpWire oversized(port);
        oversized.SendBytes(length);
        EXPECT_FALSE(oversized.Receive());
    }
    {
        // It reads none of its answers, and vanishes in the middle of a frame.
        TcpWire careless(port);
        for (int count = 0; count < 20; ++count) {
            // The opening quote is never closed, so these 100,001 bytes are not valid JSON.
            careless.Send("\"" + std::string(100'000, 'x'));
        }
        careless.Send(Request("Screenshot"));
        careless.SendBytes("\x20");
    }

    TcpWire next(port);
    // Two frames, each a four-byte length with the lowest byte first: one of length 0, then one of
    // length 2 holding "{}". Sent byte by byte with pauses, they force the game to piece together
    // both lengths and content.
    for (const char byte : std::string("\0\0\0\0\x02\0\0\0{}", 10)) {
        next.SendBytes({&byte, 1});
        std::this_thread::sleep_for(std::chrono::milliseconds(15));
    }
    // The empty frame cannot be parsed. The second one is valid JSON but holds no request, so it
    // gets a different error, and the answers keep the order of the frames.
    EXPECT_THAT(next.Receive().value(), HasSubstr("Error parsing data \\n\\n"));
    EXPECT_THAT(next.Receive().value(), HasSubstr("AutomationReuqest was null"));
}

} // namespace
} // namespace Testing
