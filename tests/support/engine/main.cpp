#include <gmock/gmock.h>

#include "support/engine/SandboxListener.h"

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new Testing::SandboxListener);
    return RUN_ALL_TESTS();
}
