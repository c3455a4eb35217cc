/*
 * Answers questions about a level from its description, and asks the metagame only for its number.
 */
#include "level/LevelQueries.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"

namespace Tessarine {

bool IsDailyChallenge(const LevelDescription& level)
{
    return level.levelType == LevelType::DailyChallenge;
}

LimitDescription* FindMovesLimit(const LevelDescription& level)
{
    // Entries without a limit are skipped, and the first moves limit wins if there are several.
    const auto found = std::ranges::find_if(
        level.Limits, [](const LimitItem& item) { return item.Limit && item.Limit->IsMovesLimit(); });
    return found == level.Limits.end() ? nullptr : found->Limit;
}

std::string LevelNumberText(const LevelDescription& level)
{
    if (IsDailyChallenge(level)) {
        return {};
    }
    // Index 0 is the intro level, which has a name instead of a number. An index of 12 is put into
    // the text as it is.
    const int number = Metagame().GetDisplayIndexFromDescription(&level, true);
    if (number == 0) {
        return Localized("IntroLevelName");
    }
    return Localized("LevelNumber", {{ILocalizer::LEVELNUMBER, std::to_string(number)}});
}

} // namespace Tessarine
