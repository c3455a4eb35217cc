/*
 * Forms the names under which rewarded-video settings are looked up, by joining a shared prefix, a
 * segment for the kind of player and a setting name. The parts are compile-time views of literals,
 * and only the joined key owns memory.
 */
#pragma once

#include <string>
#include <string_view>

namespace Tessarine {

/// The tunable keys of rewarded videos, which differ for players who have paid and those who have not.
class VideoSSTValues {
public:
    static constexpr std::string_view prefix = "video-";
    static constexpr std::string_view spender = "spender-";
    static constexpr std::string_view nonSpender = "nonSpender-";

    static constexpr std::string_view minimumDays = "minimumDays";
    static constexpr std::string_view minimumLevel = "minimumLevel";
    static constexpr std::string_view outOfLivesPlacement = "outOfLivesPlacement";
    static constexpr std::string_view craftingTimePlacement = "craftingTimePlacement";
    static constexpr std::string_view surpriseChickenFeedPlacement = "surpriseChickenFeedPlacement";
    static constexpr std::string_view eggPrizeMultiplierPlacement = "eggPrizeMultiplierPlacement";
    static constexpr std::string_view playWithExtraMovesPlacement = "playWithExtraMovesPlacement";
    static constexpr std::string_view outOfLivesReward = "outOfLivesReward";
    static constexpr std::string_view craftingTimeReward = "craftingTimeReward";
    static constexpr std::string_view surpriseChickenFeedReward = "surpriseChickenFeedReward";

    // The order of the parts is fixed: `minimumDays` becomes "video-spender-minimumDays" for a
    // spender and "video-nonSpender-minimumDays" for anyone else. The key is appended as given,
    // without a check against the names above.
    static std::string CreateSSTKey(bool isSpender, std::string_view key)
    {
        return std::string(prefix).append(isSpender ? spender : nonSpender).append(key);
    }
};

} // namespace Tessarine
