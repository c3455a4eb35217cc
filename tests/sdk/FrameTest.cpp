/*
 * Exercises the layer that carries values, handles, callbacks and log lines between the game and
 * the native SDK. Values are converted there and back and compared, while callbacks and log lines
 * are queued first and looked at after Step(). The tests share the fixture SdkTest, which stops
 * the runtime when it is destroyed and then expects no live references, so a handle that a test
 * leaks fails that test at its end.
 */
#include "engine/core/Log.h"
#include "engine/io/Settings.h"
#include "engine/scene/World.h"
#include "engine/time/Clock.h"
#include "engine/util/MainThread.h"
#include "sdk/SdkTest.h"
#include "sdk/environment/CorvelBridge_Base.h"
#include "sdk/frame/CorvelBridge_CallbackHelper.h"
#include "sdk/frame/CorvelBridge_Log.h"

namespace Tessarine {
namespace {

using namespace Testing;
using Engine::Json;
using Sdk::Callbacks;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using Code = CorvelBridge_Error::Code;
using enum MarshalUtility::MarshalType;
using BridgeFrameTest = SdkTest;

TEST_F(BridgeFrameTest, AMissingEntryOrLibraryFailsOnEveryCall)
{
    // The second round shows that a failed lookup leaves nothing behind that a later call could
    // take for a found entry: it has to throw the same error again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_THAT(
            [] { Sdk::Core::Call<"CorvelBridge_Log_shout">(); },
            ThrowsMessage<Sdk::NotSupportedError>("Unable to find method for p/invoke: 'CorvelBridge_Log_shout'"));
        EXPECT_THROW(Sdk::Library<MarshalUtility::KAKAO_LIB_NAME>::Call<"CorvelBridge_KakaoDisconnect">(),
                     Sdk::NotSupportedError);
    }
}

TEST_F(BridgeFrameTest, ContainersCrossAndComeBack)
{
    // A non-ASCII text and an empty one are the values most easily lost on the way, so both must
    // come back unchanged.
    const Sdk::TextMap map = {{"z", "grün"}, {"a", ""}};
    EXPECT_EQ(MarshalUtility::ConvertMapToDictionary(MarshalUtility::ConvertDictionaryToMap(map), ReturnValue), map);
    // An empty map crosses with a null key array, not with an array of no elements.
    EXPECT_EQ(MarshalUtility::ConvertDictionaryToMap({}).keys, nullptr);
    EXPECT_THAT(MarshalUtility::ConvertPtrToStringArray(MarshalUtility::ConvertArrayToPtr({"a", ""}), OutParam),
                ElementsAre("a", ""));

    // Two equal keys are refused, not merged: "k" with "1" and "2" throws instead of silently
    // keeping one of the values.
    const CorvelBridge_Map twice{2, MarshalUtility::ConvertArrayToPtr({"k", "k"}),
                                 MarshalUtility::ConvertArrayToPtr({"1", "2"})};
    EXPECT_THROW(MarshalUtility::ConvertMapToDictionary(twice, ReturnValue), std::invalid_argument);

    // The element is only lent. With CallbackParam the conversion must copy the text and leave the
    // pointer alone, because freeing an address on the stack would corrupt the heap.
    char lent[] = "on the stack";
    char** array = Corvel::NewArray<char*>(1);
    array[0] = lent;
    EXPECT_THAT(MarshalUtility::ConvertPtrToStringArray(array, CallbackParam), ElementsAre("on the stack"));

    uint8_t byte = 7;
    // The pointer, not the length, decides whether there is data: null reads as nullopt, while a
    // valid address with length 0 reads as empty bytes.
    EXPECT_EQ(MarshalUtility::ConvertStructToData({0, nullptr}), std::nullopt);
    EXPECT_EQ(MarshalUtility::ConvertStructToData({0, &byte}), Sdk::Bytes());
    // A null array still honours its count, so a count of 2 gives two zeros and not an empty list.
    EXPECT_THAT(MarshalUtility::ConvertPtrToArray<int>(2, static_cast<int*>(nullptr), ReturnValue), ElementsAre(0, 0));
}

TEST_F(BridgeFrameTest, JsonScalarsReadAsTexts)
{
    // Scalars become texts at each depth, so 12 turns into "12" and null into "null", while arrays
    // and objects keep their shape and "z" stays before "a".
    EXPECT_EQ(Engine::ToText(MarshalUtility::ParseDictionary(R"({"z": 12, "a": [true, null, {"b": "c"}]})")),
              R"({"z":"12","a":["true","null",{"b":"c"}]})");
    // Text that is empty, holds no object or is cut short gives an empty object, so callers need
    // not catch anything.
    for (const char* text : {"", "[1]", "{"}) {
        EXPECT_EQ(MarshalUtility::ParseDictionary(text), Json::object()) << text;
    }
    // The number is beyond the 32-bit range. It must be refused with its value in the message, not
    // wrapped to some smaller number.
    EXPECT_THAT(
        [] {
            MarshalUtility::ConvertDictionaryToJson({{"big", 5'000'000'000}});
        },
        ThrowsMessage<std::invalid_argument>("Unknown value in dictionary: 5000000000"));
}

TEST_F(BridgeFrameTest, DatesCrossAsWholeUtcSeconds)
{
    // With local time two hours ahead of UTC, mixing up the two would show as an error of 7200
    // seconds.
    Engine::Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    const Engine::DateTime epoch = Engine::DateTime::UnixEpoch();
    // Fractions are rounded down, not towards zero: 0.9 gives 0, but -0.5 gives -1.
    EXPECT_EQ(MarshalUtility::DateTimeToUnixTimeStamp(epoch.AddSeconds(0.9)), 0);
    EXPECT_EQ(MarshalUtility::DateTimeToUnixTimeStamp(epoch.AddSeconds(-0.5)), -1);
    // Second 0 comes back as local time, hence the hour 2, and the way back removes the offset
    // again, so 500 stays 500.
    EXPECT_EQ(MarshalUtility::UnixTimeStampToDateTime(0).Hour(), 2);
    EXPECT_EQ(MarshalUtility::DateTimeToUnixTimeStamp(MarshalUtility::UnixTimeStampToDateTime(500)), 500);
}

TEST_F(BridgeFrameTest, AHandleIsReleasedOnceAndNotWhileInUse)
{
    const CorvelBridge_Error error(Code::NOT_READY, "soon");
    const CorvelBridge_Error copy = error;
    auto use = error.Use("error");
    // Both variables share one reference, so disposing one makes the other invalid at once. The
    // object itself stays alive while "use" is held, which is why the count is still 1.
    error.Dispose();
    EXPECT_TRUE(copy.IsInvalid());
    EXPECT_EQ(Corvel::Reference::LiveCount(), 1);
    use.reset();
    // Disposing the shared reference a second time must do no harm. The count ends at exactly 0,
    // and reading the code from then on throws.
    copy.Dispose();
    EXPECT_EQ(Corvel::Reference::LiveCount(), 0);
    EXPECT_THROW(copy.GetCode(), std::logic_error);

    // An error built without arguments wraps nothing and is refused wherever a handle is needed.
    // To say that there is no cause, pass CorvelBridge_Error::None(), as the next test does.
    EXPECT_THAT([] { CorvelBridge_Error().IsNull(); }, ThrowsMessage<std::invalid_argument>(HasSubstr("errorWrapper")));
    EXPECT_THAT([] { CorvelBridge_Error(Code::UNKNOWN, "", {}); },
                ThrowsMessage<std::invalid_argument>(HasSubstr("cause")));
}

TEST_F(BridgeFrameTest, AnErrorTellsItsWholeChain)
{
    const CorvelBridge_Error inner(Code::NETWORK_TIMEOUT, "timeout", CorvelBridge_Error::None(), "sdk");
    // This code is printed as its number, where NETWORK_TIMEOUT is printed by name, and the empty
    // domain leaves nothing before the bracket. The chain ends with "null" for the None() inside
    // the inner error.
    const CorvelBridge_Error outer(Code{20003}, "gave up", inner, "");
    EXPECT_EQ(outer.ToString(), "(20003): gave up Cause: sdk(NETWORK_TIMEOUT): timeout Cause: null");
}

TEST_F(BridgeFrameTest, ReleaseLetsQueuedActionsRunButInvalidationDoesNot)
{
    const auto released = Callbacks::MakeCallbackData(1);
    const auto invalidated = Callbacks::MakeCallbackData(2);
    std::string ran;
    Callbacks::RunOnMainThread(released, [&] { ran += "a"; });
    Callbacks::RunOnMainThread(invalidated, [&] { ran += "x"; });
    Callbacks::RunOnMainThread(released, [&] { ran += "b"; });
    // Disposal waits its turn behind the actions already queued, so "a" and "b" still run.
    // Invalidation drops what is waiting, so "x" never does.
    Callbacks::DisposeCallbackOnMainThread(released);
    Callbacks::InvalidateCallback(invalidated);
    Step();
    EXPECT_EQ(ran, "ab");
    EXPECT_FALSE(Callbacks::GetData<int>(released));
    EXPECT_FALSE(WasLogged("Update > "));

    // Both tokens are gone by now. Disposing them again must not throw out of Step() but only
    // leave a line in the log.
    Callbacks::DisposeCallbackOnMainThread(released);
    Callbacks::DisposeCallbackOnMainThread(invalidated);
    Step();
    EXPECT_TRUE(WasLogged("CorvelBridge_CallbackHelper: Update > "));
    EXPECT_FALSE(Callbacks::GetData<int>(invalidated));
}

TEST_F(BridgeFrameTest, AFailingActionCostsTheOthersNothing)
{
    ExpectError("broken callback");
    const auto token = Callbacks::MakeCallbackData(1);
    bool hasRun = false;
    Callbacks::RunOnMainThread(token, [] { throw std::runtime_error("broken callback"); });
    Callbacks::RunOnMainThread(token, [&] { hasRun = true; });
    Callbacks::DisposeCallbackOnMainThread(token);
    // The exception must end with its own action: the second action and the disposal queued behind
    // it still take effect in this same step.
    Step();
    EXPECT_TRUE(hasRun);
    EXPECT_FALSE(Callbacks::GetData<int>(token));
}

TEST_F(BridgeFrameTest, LinesFromManyThreadsAllReachTheMainOneInOrder)
{
    constexpr int WRITERS = 4;
    constexpr int LINES = 200;
    // Counts the lines of each title, and the count is also the number that the next line must
    // carry. A lost, doubled or overtaken line therefore breaks the comparison. It needs no lock,
    // since the callback runs on the main thread.
    std::map<std::string, int> received;
    const auto log = CorvelBridge_Log::GetComponent();
    // The engine's own threshold is stricter than the bridge's, and the writers' lines must reach
    // the callback all the same.
    Engine::Log::SetThreshold(Engine::Log::Level::Warning);
    log.SetThreshold(CorvelBridge_Log::LEVEL_INFO);
    log.SetCallback([&](auto, const Sdk::OptionalText& title, const std::string& message) {
        EXPECT_TRUE(Engine::MainThread::IsCurrent());
        EXPECT_EQ(message, std::to_string(received[title.value_or("untitled")]++));
    });
    CorvelBridge_Log::LOGDS("below the threshold", "0");
    CorvelBridge_Log::LOG(CorvelBridge_Log::LEVEL_INFO, "0");
    {
        // The threads are joined where this block ends, after Step(20), so stepping and writing
        // can overlap. The Step() after the block delivers what is left.
        std::vector<std::jthread> writers;
        for (int writer = 0; writer < WRITERS; ++writer) {
            writers.emplace_back([writer] {
                for (int line = 0; line < LINES; ++line) {
                    CorvelBridge_Log::LOGIS(std::to_string(writer), std::to_string(line));
                }
            });
        }
        Step(20);
    }
    Step();
    EXPECT_EQ(received,
              (std::map<std::string, int>{{"0", LINES}, {"1", LINES}, {"2", LINES}, {"3", LINES}, {"untitled", 1}}));
}

TEST_F(BridgeFrameTest, TheLifeCycleConfiguresTheSdkAndFoldsFocusAndPauseIntoOne)
{
    Engine::Settings::Set("platform", "iOS");
    std::vector<std::string> lines;
    CorvelBridge_Log::GetComponent().SetThreshold(CorvelBridge_Log::LEVEL_ALL);
    CorvelBridge_Log::GetComponent().SetCallback(
        [&](auto, const auto&, const std::string& line) { lines.push_back(line); });
    // The log callback is set before this call so that it misses nothing of the start. The size 0
    // must be passed on as a value that was set, not taken for a missing one.
    Build(R"({"CorvelBridge_LifeCycleHelper": {"serverEnvironment": "stage", "logMaxFileSize": 0}})");

    using Configuration = CorvelBridge_ApplicationConfiguration;
    // Starts at -1 so that a 0 that was read differs from a variable left untouched.
    int size = -1;
    Sdk::OptionalText text;
    EXPECT_EQ(CorvelBridge_Base::GetConfiguration(), CorvelBridge_Base::CONFIGURATION_STAGE);
    EXPECT_TRUE(Configuration::GetConfigValue("LogMaxFileSize", size));
    EXPECT_EQ(size, 0);
    EXPECT_TRUE(Configuration::GetConfigValue("DefaultTrackingEnableFlag", text));
    EXPECT_EQ(text, "");
    // A known key may hold an empty text and still returns true. An unknown one returns false and
    // resets the text, which held "" until here.
    EXPECT_FALSE(Configuration::GetConfigValue("ReleaseType", text));
    EXPECT_EQ(text, std::nullopt);

    Engine::World& world = Engine::World::Instance();
    // The two signals overlap: pause begins while focus is lost and ends after focus is back. Only
    // the first loss may suspend and only the last return may resume, which gives one pair of
    // lines instead of two.
    world.SetFocused(false);
    world.SetPaused(true);
    world.SetFocused(true);
    world.SetPaused(false);
    Step();
    std::erase_if(lines, [](const std::string& line) { return !line.starts_with("OnPause"); });
    EXPECT_THAT(lines, ElementsAre("OnPause(): Suspend scheduled on thread", "OnPause(): Suspending...",
                                   "OnPause(): Resuming..."));
}

} // namespace
} // namespace Tessarine
