#pragma once

#include "services/tunables/IValueProvider.h"

#include <span>
#include <vector>

namespace Tessarine {

/// The group of one split test that the player is in.
struct ABTestAssignment {
    static constexpr std::string_view Control = "control";

    /// The key of this group's variant: "price" becomes "price@TEST@GROUP".
    std::string GetFullKey(std::string_view key) const;

    /// For telemetry: "notAssigned", "controlOnly", or "TEST-GROUP" for each other assignment, joined by "_".
    static std::string Summarize(std::span<const ABTestAssignment> assignments);

    std::string TestName;
    std::string GroupName;
};

/// A provider that knows the player's split-test groups.
class ABTestIterable : public ISSTProvider {
public:
    virtual std::vector<ABTestAssignment> GetGroupAssignments() const = 0;
};

/// Answers each lookup with the variant of the player's groups, where the base provider has one.
class SelectKeyBasedOnSplitTest final : public ISSTProvider {
public:
    static constexpr std::string_view SplitTestSeparator = "@";
    static constexpr std::string_view ShouldUseSplitTestSuffix = "_useSwrve";
    static constexpr bool ShouldUseSplitTestDefault = true;

    /// Both providers must outlive this one.
    SelectKeyBasedOnSplitTest(ISSTProvider& baseProvider, ABTestIterable& splitTestProvider);

    /// True unless the key's switch, a text tunable, says otherwise.
    bool ShouldUseSplitTest(std::string_view key) const;

    /// The first variant that exists, or the key itself.
    std::string GetSplitTestKey(std::string_view key) const;

    bool HasOnlineData() const override;
    void OnDestroy() override;
    bool HasKey(std::string_view key) const override { return baseProvider.HasKey(key); }
    std::optional<std::string> FindStringProperty(std::string_view key) const override;
    int GetIntProperty(std::string_view key, int defaultValue) const override;
    bool GetBoolProperty(std::string_view key, bool defaultValue) const override;
    float GetFloatProperty(std::string_view key, float defaultValue) const override;

private:
    ISSTProvider& baseProvider;
    ABTestIterable& splitTestProvider;
};

} // namespace Tessarine
