#include "engine/scene/World.h"
#include "profile/save/RecordJson.h"
#include "social/SocialDialogBuilder.h"
#include "social/SocialTest.h"
#include "social/gifts/GiftDescription.h"
#include "social/gifts/GiftingManager.h"
#include "social/gifts/SocialUtils.h"
#include "support/engine/Sandbox.h"

namespace Tessarine {
namespace {

using Engine::Clock;
using Engine::DateTime;
using Engine::Settings;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* A_LIFE = R"({"type":"gift","key":"Life"})";
constexpr const char* A_TREAT = R"({"type":"gift","key":"BronzeTreat"})";

class GiftsTest : public SocialTest {
protected:
    void SetUp() override
    {
        StartAs(ASH);
        OpenGifting();
    }

    // The result is taken before Settle, so it tells whether the request was accepted for sending,
    // not how its dialog ended. After the return that ending has had time to be recorded.
    static bool SendLife(const FriendIds& ids)
    {
        const bool wasHandedOver = SocialUtils::SendFacebookRequest(RequestType::Gift, "Life", ids, "Test");
        Settle();
        return wasHandedOver;
    }

    static bool CanGift(const char* id) { return GiftingManager::Instance().CanGift(id, GiftItems::Life()); }
};

TEST_F(GiftsTest, ASecondGiftWaitsForTheNextDayWhichCountsAfresh)
{
    // With 2 gifts per period the first send, to two friends, uses up the whole allowance. One
    // more friend then exceeds it by 2 + 1 - 2 = 1, even one who has had nothing yet.
    GiftItems::Life()->GiftAmountPerPeriod = 2;
    Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    EXPECT_TRUE(SendLife({MIRA, TOBIAS}));
    EXPECT_EQ(Server().Requests("/graph/apprequests").back().BodyAsJson()["data"], A_LIFE);
    EXPECT_FALSE(SendLife({MIRA}));
    EXPECT_THAT(TextsIn("GenericDialog(Clone)"), HasSubstr("in 09:59:"));
    EXPECT_EQ(Requests().CheckRestrictions(GiftItems::Life(), {INES}, RequestType::Gift)->totalExceedAmount, 1);
    // Asking is judged apart from giving, so the spent allowance doesn't stop it.
    EXPECT_TRUE(SocialUtils::IsRequestAllowed(RequestType::Ask, GiftType::Life, MIRA));

    // The refusal named a wait of just under ten hours, so 10.1 hours land shortly after the
    // reset. The two single gifts fit the fresh allowance, while the monthly count runs on: 2 + 1
    // + 1 = 4.
    Clock::SetUtcNow(StartTime().AddHours(10.1));
    EXPECT_TRUE(SendLife({INES}));
    EXPECT_TRUE(SendLife({MIRA}));
    EXPECT_EQ(SocialTrackedData::Instance().GetGiftsSentThisMonth({}), 4);
}

TEST_F(GiftsTest, ASendThatReachesNobodyCountsNothingAndBlocksNobody)
{
    // Sends to the same friend each time, so a block or a count left behind by one kind of trouble
    // would also show up in the next. StepUntil gives the failure time to arrive before the friend
    // has to be free again.
    const auto expectNoTrace = [](const char* trouble) {
        SCOPED_TRACE(trouble);
        GiftingManager::Instance().Gift("Life", MIRA, "", "Test");
        EXPECT_TRUE(StepUntil([] { return CanGift(MIRA); }));
        EXPECT_EQ(SocialTrackedData::Instance().GetGiftsSentThisMonth({}), 0);
    };
    for (const char* ending : {"cancel", "error"}) {
        Settings::Set("social.dialog", ending);
        expectNoTrace(ending);
    }
    // The dialog has to be set back to a normal send first; otherwise the silent server would
    // never be what ends the attempt.
    Settings::Set("social.dialog", "send");
    Server().Hang("/graph/apprequests");
    expectNoTrace("no answer");
    // The server is healed before the phone goes offline, so that the network is the one thing
    // wrong in the last case.
    Server().Heal();
    Phone().Network().SetOnline(false);
    expectNoTrace("offline");
    EXPECT_TRUE(Engine::FindObject("GenericErrorDialog(Clone)"));

    Phone().Network().SetOnline(true);
    // With this ending just the first of the two friends is reached. The block follows the
    // recipients in the answer, not those in the request, so the second friend stays free.
    Settings::Set("social.dialog", "first");
    SendLife({MIRA, TOBIAS});
    EXPECT_FALSE(CanGift(MIRA));
    EXPECT_TRUE(CanGift(TOBIAS));
}

TEST_F(GiftsTest, TheQueueGoesOnPastSendsThatCannotBeMade)
{
    GiftDescription custom;
    custom.Restriction = GiftRestrictionType::Custom;
    std::vector<RequestErrorType> outcomes;
    // The handler writes to a local vector, so it must be removed before the test returns. Its
    // key, the address of the manager, is what RemoveAll needs at the end to find it.
    Requests().OnRequestSent.Add(&Requests(), [&](bool, RequestErrorType outcome) { outcomes.push_back(outcome); });

    const RequestQueueObject life{.giftDescription = GiftItems::Life(), .fbIds = {MIRA}};
    // The second call, made with false, is turned down at once while the first is still out, so
    // GiftingInProgress comes ahead of the first call's None. The others are worked off in turn,
    // and the restricted one doesn't stop those behind it.
    Requests().SendGiftRequest(life);
    Requests().SendGiftRequest(life, false);
    Requests().SendGiftRequest({.giftDescription = &custom, .fbIds = {MIRA}, .applyRestrictions = true});
    Requests().SendGiftRequest({.giftDescription = GiftItems::Life()});
    Requests().SendGiftRequest(life);
    Settle();
    // Without a login both ways of sending end in Error, which gives the last two outcomes.
    Facebook().Logout();
    Requests().SendGiftRequest(life);
    Requests().SendGiftRequest(life, false);

    using enum RequestErrorType;
    EXPECT_THAT(outcomes, ElementsAre(GiftingInProgress, None, Restricted, None, Error, Error));
    Requests().OnRequestSent.RemoveAll(&Requests());
}

TEST_F(GiftsTest, ADialogThatNeverAnswersHoldsUpTheNextOnlyUntilThePlayerIsBack)
{
    Server().Hang("/graph/apprequests");
    // One answer is let through late, after 3 seconds; the requests after it stay without any.
    Server().Delay("/graph/apprequests", 3, 1);
    for (const char* id : {MIRA, INES, TOBIAS}) {
        Requests().SendGiftRequest({.giftDescription = GiftItems::Life(), .fbIds = {id}});
    }
    StepSeconds(1);
    EXPECT_EQ(Server().Requests("/graph/apprequests").size(), 1u);
    // Leaving the game and coming back gives up on the open dialog, so the second request goes out
    // although the first has no answer yet.
    Engine::World::Instance().SetPaused(true);
    Engine::World::Instance().SetPaused(false);
    EXPECT_TRUE(WaitUntil([this] { return Server().Requests("/graph/apprequests").size() == 2; }, 2));
    // Four more seconds take in the late answer to the first request. If it were taken for the
    // second dialog's answer, the third request would go out and the count would be 3.
    StepSeconds(4);
    EXPECT_EQ(Server().Requests("/graph/apprequests").size(), 2u) << "the late answer closes only its own dialog";
}

TEST_F(GiftsTest, BadRequestsCostOnlyThemselvesAndOldOnesExpire)
{
    // Six bodies that can't be used: empty, cut off, of the wrong shape, without a key, without a
    // type, and with a number for a key. Each must be dropped without hurting the good ones
    // fetched along with it.
    for (const char* data : {"", "[", "[]", R"({"type":"gift"})", R"({"key":"Life"})", R"({"type":"gift","key":7})"}) {
        Post(MIRA, data);
    }
    Post(MIRA, R"({"type":"request","key":"Life"})", 2);
    Post(MIRA, R"({"type":"invite","key":"Favorite","charms":")" + std::string(5000, 'x') + ",a,b\"}");
    Post("stranger", A_LIFE);
    Fetch();
    // The two equal asks from one friend become a single pending request. The gifts are the
    // Favorite and the life from a sender who isn't a friend. All 6 + 2 + 1 + 1 = 10 posts are
    // deleted from the server, the useless ones included.
    EXPECT_EQ(Requests().GetAllPendingRequests().size(), 1u);
    EXPECT_EQ(Requests().GetAllPendingGifts().size(), 2u);
    EXPECT_EQ(Server().Requests("/delete").size(), 10u);

    // Answers that aren't a proper list of requests must leave what is already pending untouched,
    // which the checks after the loop rely on.
    for (const char* nonsense : {"", "[]", R"({"data":7})", R"({"data":[3,{"id":"x","from":[],"created_time":9}]})"}) {
        Server().Garble("/me/apprequests", nonsense, 1);
        Fetch();
    }
    // Just past 14 days the ask and the life are gone, but the Favorite stays.
    Clock::SetUtcNow(StartTime().AddDays(14.1));
    EXPECT_THAT(Requests().GetAllPendingRequests(), testing::IsEmpty());
    EXPECT_THAT(Requests().GetAllPendingGifts(), ElementsAre(testing::Field(&GiftObject::GiftKey, "Favorite")));
}

TEST_F(GiftsTest, GiftsAreGroupedByTheirPolicies)
{
    Post(MIRA, A_LIFE, 3);
    Post(TOBIAS, A_LIFE, 3);
    Post(INES, A_LIFE, 3);
    Post(MIRA, A_TREAT, 3);
    Post(INES, A_TREAT);
    Fetch();
    // Writes each group as its number of gifts over its number of senders, in order, so that a
    // single string shows the whole grouping.
    const auto shapeOf = [](const char* key, const GiftGroupUtils::Policies& policies) {
        std::string shape;
        for (const GiftGroup& group : SocialUtils::GetGroupedPendingGifts(policies).ValueOr(key)) {
            shape += fmt::format("{}/{} ", group.Quantity, group.SizeOfGroup);
        }
        return shape;
    };
    // The nine lives are split as 2 + 5 + 2, and the group of five spans all three senders.
    EXPECT_EQ(shapeOf("Life", {{"Life", GiftGroupType::GroupByUser}, {"Life", {}, {2, 5}}}), "2/1 5/3 2/1 ");
    // Grouped by user, three treats from one friend and one from another give 3/1 and 1/1. Without
    // a policy the same four stay single.
    EXPECT_EQ(shapeOf("BronzeTreat", {{"BronzeTreat", GiftGroupType::GroupByUser}}), "3/1 1/1 ");
    EXPECT_EQ(shapeOf("BronzeTreat", {}), "1/1 1/1 1/1 1/1 ");
}

TEST_F(GiftsTest, AnotherAccountSeesNothingOfTheLastAndTheFirstGetsItsGiftsBack)
{
    Post(MIRA, A_LIFE);
    Fetch();
    SendLife({MIRA});
    // The delays keep the answers under way while the account logs out. The three seconds after it
    // exceed the delay of 2, so answers meant for the old login do arrive, and they must not load
    // anything.
    Server().Delay("/social", 2);
    Server().Delay("/cloudsave", 2);
    Facebook().RequestFriends();
    Facebook().GetRequestData();
    GiftingManager::Instance().Gift("Life", TOBIAS, "", "Test");
    Step(2);
    Facebook().Logout();
    Server().Heal();
    StepSeconds(3);
    EXPECT_FALSE(Requests().IsDataLoaded() || FriendProgressManager::Instance().isLoaded());

    LogIn(JUNO);
    EXPECT_THAT(Requests().GetAllPendingGifts(), testing::IsEmpty());
    // The block on a friend belongs to the account that sent the gift, so the second account is
    // free to give to both.
    EXPECT_TRUE(CanGift(MIRA) && CanGift(TOBIAS));

    Facebook().Logout();
    Settle();
    LogIn(ASH);
    // The first account finds both its waiting gift and its block on the friend again.
    EXPECT_EQ(Requests().GetAllPendingGifts().size(), 1u);
    EXPECT_FALSE(CanGift(MIRA));
}

TEST_F(GiftsTest, AGiftThatTheCloudHasNotTakenAwaitsItsOwnerWhoeverPlaysMeanwhile)
{
    // With cloud saves failing, the fetched gift has to be kept on the device across the logout.
    Server().Fail("/cloudsave", 500);
    Post(MIRA, A_LIFE);
    Fetch();
    Facebook().Logout();
    Settle();
    Server().Heal();
    // Each account comes back a second time, since a login could also lose the gift, or hand it to
    // the wrong account, when it replaces the other's record.
    for (const auto& [account, gifts] : {std::pair(JUNO, 0u), {ASH, 1u}, {JUNO, 0u}, {ASH, 1u}}) {
        LogIn(account);
        EXPECT_EQ(Requests().GetAllPendingGifts().size(), gifts) << account;
        Facebook().Logout();
        Settle();
    }
}

TEST_F(GiftsTest, ThePhonesOwnDialogTakesOneRequestAtATime)
{
    std::vector<bool> answers;
    SocialDialogBuilder::Builder builder;
    builder.AddNetwork(SocialNetwork::Facebook).WithHandler([&](bool success, auto&) { answers.push_back(success); });
    // Without ForceSystemDialog this kind of dialog isn't shown at all, and the handler isn't
    // called for the refusal.
    EXPECT_FALSE(Facebook().ShowUI(*builder.SetConfig({SocialDialogType::MFS}).Build()));

    builder.SetConfig({SocialDialogType::MFS, SocialDialogAppearance::ForceSystemDialog});
    EXPECT_TRUE(Facebook().ShowUI(*builder.Build()));
    // Refused because the first dialog is still open. Once a few frames pass without a result, the
    // first ends as a failure and makes room for the next.
    EXPECT_FALSE(Facebook().ShowUI(*builder.Build()));
    Step(3);
    EXPECT_TRUE(Facebook().ShowUI(*builder.Build()));
    Facebook().OnNativeMFSResult(MIRA);
    Step(3);
    // Two answers for four calls: false for the dialog that got no result, true for the one given
    // a friend's id. The refused calls add none.
    EXPECT_THAT(answers, ElementsAre(false, true));
}

TEST(FacebookRequestResult, ReadsEveryFormOfAnswer)
{
    using enum RequestErrorType;
    struct Case {
        bool success;
        std::optional<std::string> text;
        RequestErrorType outcome;
        FriendIds recipients;
    };
    // Recipients count just when the answer also has a request id, and entries that aren't text
    // are skipped, so ["a",2,"b"] gives a and b. A cancel mark outweighs a full answer. As bare
    // text, "canceled" is a cancel but "cancelled" is not. A missing text or a failed call is an
    // Error whatever else it holds.
    const Case cases[] = {
        {true, R"({"request":"1","to":["a",2,"b"]})", None, {"a", "b"}},
        {true, R"({"request":"1","to":"a,b"})", None, {"a", "b"}},
        {true, R"({"to":["a"]})", None, {}},
        {true, R"({"cancelled":"true","request":"1","to":["a"]})", UserCanceled, {}},
        {true, "canceled", UserCanceled, {}},
        {true, "cancelled", None, {}},
        {true, std::nullopt, Error, {}},
        {false, R"({"request":"1","to":["a"]})", Error, {}},
    };
    for (const Case& each : cases) {
        const FacebookRequestResult result(each.success, each.text);
        EXPECT_EQ(result.errorType, each.outcome) << each.text.value_or("none");
        EXPECT_EQ(result.recipients, each.recipients) << each.text.value_or("none");
    }
}

using GiftRestrictionsTest = Testing::EngineTest;

TEST_F(GiftRestrictionsTest, APeriodEndsAtItsNextMarkAfterMidnight)
{
    // Marks are counted from midnight, not from the first gift: with 8 hours, 7:00 leads to 8:00.
    // With 8:30 the marks are 8:30 and 17:00; at 17:00 sharp the next would be 25:30, so the
    // period is cut off at midnight. A month from January 31 ends on the last day of February.
    const std::tuple<DateTime, ResetTimeSpan, DateTime> cases[] = {
        {{2021, 5, 3, 23, 59}, {.days = 1}, {2021, 5, 4}},
        {{2021, 5, 3, 7}, {.hours = 8}, {2021, 5, 3, 8}},
        {{2021, 5, 3, 17}, {.hours = 8, .minutes = 30}, {2021, 5, 4}},
        {{2021, 1, 31, 9}, {.months = 1}, {2021, 2, 28}},
    };
    for (const auto& [now, period, end] : cases) {
        Clock::SetUtcNow(now);
        GiftDescription gift;
        gift.Restriction = GiftRestrictionType::TimeSpan;
        gift.resetTimeSpan = period;
        GiftRestrictions counters;
        counters.Initialize(gift);
        EXPECT_EQ(counters.resetTime, end.ToUnixSeconds()) << now.ToString();
    }
}

TEST(RequestTrackedData, AMergeKeepsWhatWaitsForThisPlayerAndTheServersCounts)
{
    const auto recordOf = [](const char* owner, std::vector<std::string> ids, int sent) {
        RequestTrackedData record;
        record.FacebookId = owner;
        for (const std::string& id : ids) {
            record.PendingGifts["Life"].push_back({{.GiftKey = "Life", .RequestId = id}});
        }
        record.GiftRestrictions["Life"].totalGiftAmount = sent;
        RequestTrackedData stored;
        // Goes through the saved form and back, so the merge gets records as they come out of a
        // save, not as they were built in memory.
        Persistence::RecordJson::FillFromObjectForm(stored, Persistence::RecordJson::ToObjectForm(record));
        return stored;
    };
    // For the same owner the lists are joined, with b kept once, and the server's count of 2 wins.
    // If the server's record belongs to someone else or to nobody, this player's ids and count of
    // 1 stay as they are.
    for (const auto& [owner, expected, counts] : {std::tuple("me", "abc", 2), {"other", "ab", 1}, {"", "ab", 1}}) {
        const auto merged =
            RequestTrackedData::Merge({}, recordOf("me", {"a", "b"}, 1), recordOf(owner, {"b", "c"}, 2));
        std::string ids;
        for (const GiftObject& gift : merged.PendingGifts.at("Life")) {
            ids += gift.RequestId;
        }
        EXPECT_EQ(ids, expected);
        EXPECT_EQ(merged.GiftRestrictions.at("Life").totalGiftAmount, counts);
    }
}

} // namespace
} // namespace Tessarine
