/*
 * Lets a tunable's path reach into a level: Inject receives the path in parts, Select finds the
 * level in the campaign list, and the remaining parts lead to the field.
 */
#pragma once

#include "services/tunables/IVariableInjector.h"

namespace Tessarine {

class CampaignList;
class LevelDescription;

/// Lets tunables change a level: "PREFIX:byIndex:4:LuckGain", "PREFIX:byName:Level_012:Limits[0]:Value".
class LevelDescriptionVariableInjector : public IVariableInjector {
public:
    LevelDescriptionVariableInjector(std::string prefix, const CampaignList* campaignList);

    std::string GetPrefix() const override { return injectionPrefix; }
    void Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path) override;

private:
    // Null when nothing matches, which Inject takes as a reason to do nothing.
    LevelDescription* Select(const std::string& selector, const std::string& argument) const;

    std::string injectionPrefix;
    // Not owned. The list itself stays constant, yet the levels it hands out are changed in place.
    const CampaignList* campaignList;
};

} // namespace Tessarine
