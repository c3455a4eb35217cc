/*
 * Applies a tunable's value to one field of one level. The first two parts of the path choose the
 * level through Select, and the rest is followed into that level by reflection. A path that is too
 * short, or that matches no level, changes nothing and raises no error here.
 */
#include "content/levels/LevelDescriptionVariableInjector.h"

#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "engine/util/Numbers.h"
#include "services/tunables/SSTReflectionUtil.h"

namespace Tessarine {

// The list is kept as a plain pointer and is not owned, so it must outlive the injector.
LevelDescriptionVariableInjector::LevelDescriptionVariableInjector(std::string prefix, const CampaignList* campaignList)
    : injectionPrefix(std::move(prefix)), campaignList(campaignList)
{
}

void LevelDescriptionVariableInjector::Inject(const IValueProvider& valueProvider, const std::string& key, KeyPath path)
{
    constexpr std::size_t SELECTION_PARTS = 2;
    // Two parts name a level but no field in it, so at least three are needed.
    if (path.size() <= SELECTION_PARTS) {
        return;
    }
    if (LevelDescription* level = Select(path[0], path[1])) {
        // For "byIndex", "4", "LuckGain", only "LuckGain" is left to follow from the level. `key`
        // is passed on whole.
        SSTReflectionUtil::SetPathThroughObject(valueProvider, key, path.subspan(SELECTION_PARTS), *level);
    }
}

// Returns null for an unknown selector, for an index that is not a number and for a name that no
// level has.
LevelDescription* LevelDescriptionVariableInjector::Select(const std::string& selector,
                                                           const std::string& argument) const
{
    if (selector == "byIndex") {
        const std::optional<int> index = Engine::Numbers::ParseInt(argument);
        return index ? campaignList->LevelDescriptionFromIndex(*index) : nullptr;
    }
    if (selector == "byName") {
        const auto& levels = campaignList->AllLevelDescriptions();
        // Matches `SceneFilename`, which can differ from the asset name. If two levels share it,
        // the first in the list is taken.
        const auto level = std::ranges::find(levels, argument, &LevelDescription::SceneFilename);
        return level != levels.end() ? *level : nullptr;
    }
    return nullptr;
}

} // namespace Tessarine
