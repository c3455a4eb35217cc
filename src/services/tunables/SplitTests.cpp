/*
 * Redirects lookups to the variant of a player's split-test group when the base provider holds
 * one. The typed getters and FindStringProperty first pass their key through GetSplitTestKey, then
 * ask the base provider for the result. HasKey skips that step and answers for the plain key.
 */
#include "services/tunables/SplitTests.h"

#include "engine/util/Text.h"

#include <fmt/format.h>

namespace Tessarine {

std::string ABTestAssignment::GetFullKey(std::string_view key) const
{
    return fmt::format("{0}{1}{2}{1}{3}", key, SelectKeyBasedOnSplitTest::SplitTestSeparator, TestName, GroupName);
}

std::string ABTestAssignment::Summarize(std::span<const ABTestAssignment> assignments)
{
    if (assignments.empty()) {
        return "notAssigned";
    }
    std::vector<std::string> treatments;
    for (const ABTestAssignment& assignment : assignments) {
        // Control groups are left out of the summary. Test "Shop@2" with group "big sale" becomes
        // "Shop2-bigsale".
        if (assignment.GroupName != Control) {
            treatments.push_back(assignment.TestName + "-" + assignment.GroupName);
            std::erase_if(treatments.back(), [](char letter) { return letter == '@' || letter == ' '; });
        }
    }
    return treatments.empty() ? "controlOnly" : Engine::Text::Join(treatments, "_");
}

SelectKeyBasedOnSplitTest::SelectKeyBasedOnSplitTest(ISSTProvider& baseProvider, ABTestIterable& splitTestProvider)
    : baseProvider(baseProvider), splitTestProvider(splitTestProvider)
{
}

bool SelectKeyBasedOnSplitTest::ShouldUseSplitTest(std::string_view key) const
{
    // Asks the base provider directly, because this class's own lookup would call this method
    // again without end. For "price" the switch is "price_useSwrve". A switch that is present but
    // unreadable counts as false; only a missing one gives the default.
    const auto text = baseProvider.FindStringProperty(std::string(key).append(ShouldUseSplitTestSuffix));
    return text ? Engine::Text::ParseBool(*text).value_or(false) : ShouldUseSplitTestDefault;
}

std::string SelectKeyBasedOnSplitTest::GetSplitTestKey(std::string_view key) const
{
    if (ShouldUseSplitTest(key)) {
        // The order of the assignments decides when several have a variant. Control groups are
        // tried like the others.
        for (const ABTestAssignment& assignment : splitTestProvider.GetGroupAssignments()) {
            if (std::string variant = assignment.GetFullKey(key); baseProvider.HasKey(variant)) {
                return variant;
            }
        }
    }
    return std::string(key);
}

bool SelectKeyBasedOnSplitTest::HasOnlineData() const
{
    // Until the groups are known as well, a lookup could give the plain value in place of the
    // variant.
    return baseProvider.HasOnlineData() && splitTestProvider.HasOnlineData();
}

void SelectKeyBasedOnSplitTest::OnDestroy()
{
    baseProvider.OnDestroy();
    splitTestProvider.OnDestroy();
}

std::optional<std::string> SelectKeyBasedOnSplitTest::FindStringProperty(std::string_view key) const
{
    return baseProvider.FindStringProperty(GetSplitTestKey(key));
}

int SelectKeyBasedOnSplitTest::GetIntProperty(std::string_view key, int defaultValue) const
{
    return baseProvider.GetIntProperty(GetSplitTestKey(key), defaultValue);
}

bool SelectKeyBasedOnSplitTest::GetBoolProperty(std::string_view key, bool defaultValue) const
{
    return baseProvider.GetBoolProperty(GetSplitTestKey(key), defaultValue);
}

float SelectKeyBasedOnSplitTest::GetFloatProperty(std::string_view key, float defaultValue) const
{
    return baseProvider.GetFloatProperty(GetSplitTestKey(key), defaultValue);
}

} // namespace Tessarine
