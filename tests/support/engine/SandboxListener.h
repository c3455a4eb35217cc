#pragma once

#include <gtest/gtest.h>

namespace Testing {

/// Sets the sandbox up before each test and judges its log afterwards.
class SandboxListener : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override;
    void OnTestEnd(const testing::TestInfo& test) override;
};

} // namespace Testing
