#pragma once

#include "engine/core/Json.h"
#include "sdk/frame/CorvelBridge_Error.h"
#include "standins/sdk/runtime/Runtime.h"
#include "support/ServicesTest.h"

namespace Testing {

namespace Corvel = StandIns::Corvel;

/// The bridge over the stand-in's real libraries. Every object of the SDK must have been released by the end.
class SdkTest : public ServicesTest {
protected:
    explicit SdkTest(const std::string& locale = "en-US") : ServicesTest(locale) {}

    ~SdkTest() override
    {
        Corvel::Runtime::Stop();
        Step(2);
        EXPECT_EQ(Corvel::Reference::LiveCount(), 0);
    }

    static int CodeOf(const Tessarine::CorvelBridge_Error& error)
    {
        return error.IsNull() ? 0 : static_cast<int>(error.GetCode());
    }
};

} // namespace Testing
