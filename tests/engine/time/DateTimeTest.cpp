/*
 * Pins down calendar arithmetic, parsing and formatting of dates and time spans, and the clock
 * that converts between UTC and local time. The clock is shared state: a test that simulates it
 * hands it back with UseSystem, since later tests would otherwise read the simulated time.
 */
#include "engine/time/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

using namespace Engine;

TEST(DateTime, KnowsTheCalendarFromYearOneToTheLast)
{
    EXPECT_EQ(DateTime(1, 1, 1).Ticks(), 0);
    EXPECT_EQ(DateTime(1970, 1, 1), DateTime::UnixEpoch());
    EXPECT_EQ(DateTime::MaxValue().ToString("yyyy-MM-dd HH:mm:ss.fffffff"), "9999-12-31 23:59:59.9999999");
    // 2024 has 366 days, so its first and last day are 365 apart.
    EXPECT_EQ(DateTime(2024, 12, 31) - DateTime(2024, 1, 1), TimeSpan::FromDays(365));
    EXPECT_EQ(DateTime(2017, 3, 1, 21, 5, 0).ToString("ddd d MMMM yy 'at' h:mm tt"), "Wed 1 March 17 at 9:05 PM");
    // One tick before the epoch belongs to second -1; a division that rounds towards zero would
    // give 0.
    EXPECT_EQ(DateTime::UnixEpoch().AddTicks(-1).ToUnixSeconds(), -1);
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
}

TEST(DateTime, AddingMonthsClampsTheDay)
{
    // February has no 31st, so the day falls back to the 28th instead of running over into March.
    EXPECT_EQ(DateTime(2023, 1, 31, 8).AddMonths(1), DateTime(2023, 2, 28, 8));
    EXPECT_EQ(DateTime(2024, 2, 29).AddYears(-13), DateTime(2011, 2, 28));
    EXPECT_EQ(DateTime(2024, 1, 15).AddMonths(-1), DateTime(2023, 12, 15));
}

TEST(DateTime, ArithmeticSaturates)
{
    EXPECT_EQ(DateTime::MinValue().AddDays(-1), DateTime::MinValue());
    EXPECT_EQ(DateTime(2020, 1, 1) + TimeSpan::MaxValue(), DateTime::MaxValue());
    // A billion years is twelve billion months, more than a 32-bit int can hold, yet the result
    // must stop at the maximum.
    EXPECT_EQ(DateTime(2020, 1, 1).AddYears(1'000'000'000), DateTime::MaxValue());
    EXPECT_EQ(TimeSpan::FromDays(1e300), TimeSpan::MaxValue());
    // 9 million days fit into a TimeSpan, but twice as many exceed its limit of about 10.7
    // million.
    EXPECT_EQ(TimeSpan::FromDays(9e6) * -2, TimeSpan::MinValue());
}

TEST(DateTime, ReadsTheFormsThatFilesAndServersUse)
{
    const DateTime expected(2017, 3, 1, 13, 30, 0);
    // Dates with slashes put the month first unless they begin with the year. An offset is taken
    // out to reach UTC: 08:00 at -05:30 is 13:30.
    for (const char* text : {"2017-03-01 13:30:00", "2017-03-01T13:30", " 03/01/2017 13:30:00 ", "3/1/2017 1:30:00 PM",
                             "2017/03/01 13:30:00.000", "2017-03-01T13:30:00Z", "2017-03-01T08:00:00-05:30"}) {
        EXPECT_EQ(DateTime::Parse(text), expected) << text;
    }
    // 12 AM is the hour 0, not 12.
    EXPECT_EQ(DateTime::Parse("1/2/2017 12:10 AM"), DateTime(2017, 1, 2, 0, 10));
    EXPECT_EQ(DateTime::Parse(DateTime::MinValue().ToString()), DateTime::MinValue());
    for (const char* text :
         {"", "soon", "2017", "2017-02-30", "2017-03-01 24:00", "2017-03-01 10:00 x", "1/1/99999999999"}) {
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    }
}

TEST(TimeSpan, TextRoundTrips)
{
    // The last text is the smallest 64-bit tick count. It has no positive counterpart, so reading
    // the digits first and negating afterwards would overflow.
    for (const char* text : {"00:00:05", "2.03:04:05", "-1.00:00:00.5000000", "-10675199.02:48:05.4775808"}) {
        EXPECT_EQ(TimeSpan::Parse(text).value().ToString(), text);
    }
    // A lone number means days, and with four fields the first one is days.
    EXPECT_EQ(TimeSpan::Parse("3"), TimeSpan::FromDays(3));
    EXPECT_EQ(TimeSpan::Parse("1:2:03:04"), TimeSpan(1, 2, 3, 4));
    EXPECT_EQ(TimeSpan::Parse("0:01:01.5"), TimeSpan::FromSeconds(61.5));
    for (const char* text : {"", "1.5", "25:00:00", "1:60", "1:"}) {
        EXPECT_FALSE(TimeSpan::Parse(text)) << text;
    }
}

TEST(Clock, SimulatedTimeMovesOnlyWhenTold)
{
    Clock::Simulate(DateTime(2020, 6, 1));
    Clock::SetZoneOffset(TimeSpan::FromHours(-5));
    Clock::Advance(TimeSpan::FromSeconds(90));
    // Midnight plus 90 seconds is 00:01:30 UTC, and five hours earlier is 19:01:30 on the day
    // before.
    EXPECT_EQ(Clock::LocalNow(), DateTime(2020, 5, 31, 19, 1, 30));
    EXPECT_EQ(Clock::ToUtc(Clock::LocalNow()), Clock::UtcNow());

    Clock::SetUtcNow(DateTime(2001, 1, 1));
    EXPECT_EQ(Clock::UtcNow(), DateTime(2001, 1, 1));
    // Setting the date leaves the real seconds alone; they hold just the 90 that were advanced.
    EXPECT_EQ(Clock::RealSeconds(), 90);
    Clock::UseSystem();
}

TEST(Clock, FollowsSummerTime)
{
    // One hour ahead of UTC, two from the last Sunday of March to the last Sunday of October. The
    // C library takes up the new value with tzset.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    Clock::UseSystem();
    EXPECT_EQ(Clock::ToLocal(DateTime(2020, 7, 1, 12)).Hour(), 14);
    // This is the day of the change, but 1:30 comes before the switch at 2:00, so one hour is
    // still subtracted.
    EXPECT_EQ(Clock::ToUtc(DateTime(2020, 3, 29, 1, 30)), DateTime(2020, 3, 29, 0, 30));
}
