/*
 * Sends JSON requests to the automation handler as a driver would and checks the text that comes
 * back, then checks the parser for dumps and the performance trackers. The fixture builds a small
 * canvas by hand, counts the clicks on its one button and gathers answers in a string. Some
 * requests are answered within the call and others frames later, so a test may have to step the
 * game before it looks. The tracker tests feed in frame times, files and clock time of their own,
 * which makes their figures exact.
 */
#include "devtools/automation/AutomationRequestHandler.h"
#include "devtools/performance/PerformanceTrackers.h"
#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventSystem.h"
#include "support/GameTest.h"

namespace Tessarine::Automation {
namespace {

using testing::HasSubstr;

class RequestTest : public Testing::GameTest {
protected:
    void SetUp() override
    {
        options.firstScene = "";
        Launch();
        Engine::EventSystem::Instance();
        handler = Engine::CreateObject("Automation")->Add<AutomationRequestHandler>();
        // Only Go is expected in the dump: Clouds and its Puff, and the inactive Hidden, are there
        // to be left out. Hidden also serves as a target that exists but can't be tapped.
        canvas = Build(R"({ "Canvas": {}, "children": {
            "Go": { "from": "AmberButton" },
            "Clouds": { "children": { "Puff": {} } },
            "Hidden": { "active": false } } })");
        canvas->SetName("Canvas");
        const auto button = canvas->FindChild("Go")->Find<Engine::Button>();
        // The button is given as the listener's owner, so the listener ends with it when a test
        // destroys the canvas.
        button->Clicked.Add(button.Get(), [this] { ++clicks; });
        Step();
    }

    /// The answers that have come so far, one after the other.
    const std::string& Ask(const std::string& text)
    {
        // The caller gets a reference to the member itself, so an answer that comes in a later
        // frame is added to what the caller sees. The next request starts again from an empty
        // string.
        answers.clear();
        handler->OnMessageReceived(text, [this](const std::string& answer) { answers += answer; });
        return answers;
    }

    Engine::Handle<AutomationRequestHandler> handler;
    Engine::Handle<Engine::SceneObject> canvas;
    std::string answers;
    int clicks = 0;
};

TEST_F(RequestTest, WhatCannotBeDoneIsAnsweredWithItsReason)
{
    // Each pair holds a request and a piece of its answer. The odd spellings belong to the answers
    // and have to match letter for letter. Keys and types are compared without regard to case, so
    // "TAP" goes with "Tap"; X may be a number or a string, a missing Y or Z is reported as 0, and
    // the unknown member Extra is ignored.
    const std::pair<const char*, const char*> cases[] = {
        {"{}", R"({"ResponseMessage":{"ResquestType":"Error","TextResponseMessage":"AutomationReuqest was null",)"
               R"("JsonGameObjectList":null}})"},
        {"[1]", "Error parsing data"},
        {R"({"Hello":{}})", R"(AutomationRequestError","TextResponseMessage":"Unknown Request Type hello")"},
        {R"({"Quit":{"type":"Quit"}})", R"("ResquestType":null,"TextResponseMessage":"Unsupported Request Type)"},
        {R"({"Tap":{"Type":"Tap","Name":5}})", "Error parsing data"},
        {R"({"Quit":{"Type":"Tap"}})", "does not match its key"},
        {R"({"TAP":{"Type":"Tap","Name":"No","X":"1.5","RenderInfo":"scaler","Extra":1}})",
         "Fail - tap not sent. Name:No, Type:Tap, PosX:1.5, PosY:0, PosZ:0\""},
        {R"({"Tap":{"Type":"Tap","X":-7}})", "Fail \\n"},
        {R"({"TapMoving":{"Type":"TapMoving","Name":"Hidden","RenderInfo":"scaler"}})", " RenderInfo:scaler"},
        {R"({"Scroll":{"Type":"Scroll","Name":"Go"}})", "Fail: Unable to process scroll \""},
        {R"({"Slide":{"Type":"Slide","Name":"No"}})",
         "Fail: Unable to process slide No game object found with name: No"},
    };
    for (const auto& [request, answer] : cases) {
        EXPECT_THAT(Ask(request), HasSubstr(answer)) << request;
    }
    // A keep-alive request gets no answer at all, not even an empty message.
    EXPECT_EQ(Ask(R"({"KeepAlive":{"Type":"KeepAlive"}})"), "");
    EXPECT_EQ(clicks, 0);
}

TEST(AutomationObjectParser, ReadsADumpWithItsNestedObjects)
{
    // The parser gets a type description and an address, and finds the fields by name. The text is
    // set beforehand to show that a null leaves a field as it was. An unknown member is skipped,
    // and the string "1.5" becomes the float 1.5.
    AutomationResponseMessage dump;
    dump.TextResponseMessage = "kept";
    AutomationObjectParser::SetObjectFieldsFromJsonDictionary(
        {&Engine::TypeOf<AutomationResponseMessage>(), &dump},
        Engine::ParseJson(R"({"ResquestType": "5", "TextResponseMessage": null, "Unknown": {}, "JsonGameObjectList":
            [{"Name": "Canvas", "PosX": "1.5", "Children": [{"Name": "Go"}, {"Name": "Stop"}]}]})"));
    EXPECT_EQ(dump.ResquestType, "5");
    EXPECT_EQ(dump.TextResponseMessage, "kept");
    const AutomationJsonGameObject& canvas = dump.JsonGameObjectList.value().at(0);
    EXPECT_EQ(canvas.PosX, 1.5f);
    EXPECT_EQ(canvas.Children.at(1).Name, "Stop");
}

TEST_F(RequestTest, WhatTheDumpListsCanBeTapped)
{
    const auto dump = Engine::ParseJson(Ask(R"({"GetMessageHierarchy":{"Type":"GetMessageHierarchy"}})"));
    const Engine::Json& children = dump["ResponseMessage"]["JsonGameObjectList"][0]["Children"];
    // An assertion, because reading the first child of an empty list below would not be valid.
    ASSERT_EQ(children.size(), 1u);
    const Engine::Json& button = children[0];
    EXPECT_EQ(button["Image"], "ButtonAmber");
    EXPECT_EQ(button["RenderInfo"], "scaler");
    EXPECT_EQ(button["Visible"], true);

    // By ray cast in any letter case, by position alone, and by name alone.
    for (const auto& [type, name] : {std::pair("Tap", "GO"), {"Tap", "Misnamed"}, {"TapMoving", "Text"}}) {
        // The position goes back just as the dump gave it, so dump and tap must use the same
        // coordinates.
        const Engine::Json members{
            {"Type", type}, {"Name", name}, {"X", button["PosX"]}, {"Y", button["PosY"]}, {"RenderInfo", "scaler"}};
        // The double braces make an object with one member, whose key is the request's type, as
        // the handler demands that the two agree.
        EXPECT_THAT(Ask(Engine::Json{{type, members}}.dump()), HasSubstr("\"Pass\""));
    }
    EXPECT_EQ(clicks, 3);
}

TEST_F(RequestTest, ADragAnswersWhenItEndsEvenIfItsTargetHasGone)
{
    // Nothing is answered at the start of a drag. The answer follows within the 1.1 seconds
    // stepped below.
    EXPECT_EQ(Ask(R"({"Slide":{"Type":"Slide","Name":"Go"}})"), "");
    StepSeconds(1.1);
    EXPECT_THAT(answers, HasSubstr(R"("Slide","TextResponseMessage":"Pass")"));

    Ask(R"({"Slide":{"Type":"Slide","Name":"Go"}})");
    // Go is destroyed with its canvas in the middle of the drag. The request must still be
    // answered, or a driver would wait for it in vain.
    Destroy(canvas);
    StepSeconds(1.1);
    EXPECT_THAT(answers, HasSubstr("Fail: Unable to process slide"));
}

using TrackerTest = Testing::GameTest;

TEST_F(TrackerTest, TheFirstFrameCountsOnlyTowardsTheAverage)
{
    Performance::CrossPlatformFrameRateTracker tracker;
    // The four frames run at 2, 64, 8 and 16 frames a second. Their mean is 90 / 4 = 22.5, shown
    // as 22. The first frame's 2 is kept out of the minimum, which is therefore 8, and out of the
    // count of slow frames, which is 1.
    for (const float seconds : {1.0f / 2, 1.0f / 64, 1.0f / 8, 1.0f / 16}) {
        tracker.Update(seconds);
    }
    tracker.Track();
    tracker.Track();
    EXPECT_EQ(tracker.FormattedFPS, "22");
    EXPECT_EQ(tracker.FormattedMinimumFPS(), "8");
    EXPECT_EQ(tracker.FormattedFPSUnderThresholdCount(), "1");
}

TEST_F(TrackerTest, TheTemperatureIsReadOnceInEachInterval)
{
    // The tracker takes a root directory, so a scratch directory can stand in for the device's
    // file system.
    const std::string file = Testing::ScratchDirectory() + "/sys/class/power_supply/battery/temp";
    Performance::AndroidGpuUsageTracker tracker(Testing::ScratchDirectory());
    const auto trackAfter = [&](double seconds, const char* tenths) {
        Engine::Files::Write(file, tenths);
        Engine::Clock::Advance(Engine::TimeSpan::FromSeconds(seconds));
        tracker.Track();
        return tracker.FormattedTemperature;
    };
    // The file holds tenths of a degree, and 365 is shown as 36 with its fraction dropped. Ten
    // seconds later the new 400 is not read yet. After 21 more, 31 since the last reading, -5 is
    // read and shown as 0 without a sign.
    EXPECT_EQ(trackAfter(31, "365\n"), "36");
    EXPECT_EQ(trackAfter(10, "400\n"), "36");
    EXPECT_EQ(trackAfter(21, "-5\n"), "0");
    EXPECT_EQ(tracker.FormattedGpuFrequency, "0");
}

TEST_F(TrackerTest, TheOverlayShowsItsFiguresAfterASecond)
{
    BootToTitle();
    const auto overlay = Instantiate(Engine::LoadTemplate("PerformanceMetricsOverlay"));
    const auto values = overlay->FindChild("Values")->Find<Engine::Label>();
    // The two steps end at 0.9 and 1.1 seconds, one on each side of the first refresh.
    StepSeconds(0.9);
    EXPECT_EQ(values->Text(), "");
    StepSeconds(0.2);
    EXPECT_THAT(values->Text(), testing::AllOf(HasSubstr("\n60\n"), HasSubstr("\nLive\n")));
}

} // namespace
} // namespace Tessarine::Automation
