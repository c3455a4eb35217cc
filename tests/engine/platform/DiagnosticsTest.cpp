#include "engine/platform/Diagnostics.h"

#include "engine/io/Files.h"
#include "support/engine/EngineTest.h"

namespace Engine {
namespace {

using DiagnosticsTest = Testing::EngineTest;

/// The volatile value keeps the compiler from turning the descent into a loop.
int Descend(int depth)
{
    volatile int next = depth + 1;
    const int below = next < 0 ? 0 : Descend(next);
    return below + next;
}

TEST_F(DiagnosticsTest, EvenAFullStackLeavesACrashReport)
{
    const std::string report = Files::DataPath("crash.txt");
    const auto crash = [&] {
        Diagnostics::RecordCrashesIn(report);
        Descend(0);
    };
    EXPECT_DEATH(crash(), "");
    EXPECT_THAT(Files::Read(report).value_or(""), testing::HasSubstr("[0x"));
}

} // namespace
} // namespace Engine
