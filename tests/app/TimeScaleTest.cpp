/*
 * Checks how pauses, slow motion and a time multiplier combine into the engine's one time scale.
 * Each pause or slowdown is tied to the address of its requester, and Advance moves the easing on.
 */
#include "app/TimeScaleManager.h"
#include "engine/scene/Time.h"

#include <gtest/gtest.h>

namespace Tessarine {
namespace {

using Engine::Time::Scale;

struct TimeScaleTest : testing::Test {
    TimeScaleManager time;
    // Only the addresses of these two matter, as the keys of two requesters.
    int dialog = 0;
    int zoom = 0;
};

TEST_F(TimeScaleTest, EveryPauseNeedsItsOwnEnd)
{
    time.PauseBegin(&dialog);
    time.PauseBegin(&dialog);
    // An end from a requester without a pause does not count against the pauses of another.
    time.PauseEnd(&zoom);
    time.PauseEnd(&dialog);
    EXPECT_EQ(Scale(), 0);
    time.PauseEnd(&dialog);
    EXPECT_EQ(Scale(), 1);
}

TEST_F(TimeScaleTest, WhatIsAskedDuringAPauseAppliesAtItsEnd)
{
    const float step = Engine::Time::FixedDelta();
    time.PauseBegin(&dialog);
    time.PauseBegin(&zoom);
    time.SlowdownBegin(&zoom, 0.25f, 1);
    time.SetTimeMultiplier(2);
    time.Advance(0.5f);
    EXPECT_EQ(Scale(), 0);

    // One call ends both pauses. The slowdown is then in full effect, 0.25 * 2 = 0.5, and the
    // fixed step shrinks with it.
    time.PauseForceResume();
    EXPECT_EQ(Scale(), 0.5f);
    EXPECT_FLOAT_EQ(Engine::Time::FixedDelta(), step / 2);
}

TEST_F(TimeScaleTest, SlowMotionEasesInAndEndsWithTheLastRequest)
{
    time.SlowdownBegin(&zoom, 0.2f, 1);
    time.Advance(0.25f);
    // The easing is smooth, not linear: a quarter of the way gives 3/16 - 2/64 = 0.15625, and 1 -
    // 0.8 * 0.15625 = 0.875.
    EXPECT_FLOAT_EQ(Scale(), 0.875f);
    time.SlowdownBegin(&dialog, 0.5f, 0.5f);
    time.Advance(0.25f);
    EXPECT_FLOAT_EQ(Scale(), 0.5f);

    time.SlowdownEnd(&dialog, 0);
    time.Advance(1);
    // Ending the later request does not bring back the 0.2 of the first; the scale holds until
    // that one ends too.
    EXPECT_FLOAT_EQ(Scale(), 0.5f);
    time.SlowdownEnd(&zoom, 0);
    time.Advance(0);
    EXPECT_EQ(Scale(), 1);
}

TEST_F(TimeScaleTest, TimeRecoversFromAMultiplierOfZero)
{
    time.SetTimeMultiplier(0);
    // A multiplier replaces the one before, so the scale can leave 0, and 1.5 after 3 gives 1.5.
    time.SetTimeMultiplier(3);
    EXPECT_EQ(Scale(), 3);
    time.SetTimeMultiplier(1.5f);
    EXPECT_EQ(Scale(), 1.5f);
}

} // namespace
} // namespace Tessarine
