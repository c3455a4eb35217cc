/*
 * Holds the texts under which facts about the player are sent to the ad server, as compile-time
 * constants shared by whatever includes them. The text is the agreement with the server: a
 * constant can be renamed freely, but a changed text is a different variable to the server's
 * rules. The last group holds only parts of names, which are joined with a key when the request is
 * built.
 */
#pragma once

// The names of the game variables, as the ad server's rules know them.
namespace Tessarine::AdParameterNames {

// Capitals follow no single pattern, as "uuid", "build" and "Country" show, so a text has to be
// copied exactly.
inline constexpr const char* UUID = "uuid";
inline constexpr const char* COUNTRY = "Country";
inline constexpr const char* MONETIZED = "Monetized";
inline constexpr const char* TOTAL_PURCHASES = "TotPrch";
inline constexpr const char* GAMES_SINCE_SESSION_START = "gamesSinceSessionStart";
inline constexpr const char* DAYS_SINCE_INSTALL = "DaysSinceInstall";
inline constexpr const char* BUILD_VERSION = "build";
inline constexpr const char* CONNECTED_TO_FB = "FBConn";
inline constexpr const char* FAILED_LAST_GAME = "FailLstGame";
inline constexpr const char* TEST_GROUPS = "TestGroups";
// AdRegistry uses the same text as a key on the device, as it does for ClientTest and TimeSinceAd.
// The strings are separate, so changing one leaves the other as it was.
inline constexpr const char* AGE_VERIFIED = "AgeVerified";
inline constexpr const char* CLIENT_TEST = "ClientTest";
inline constexpr const char* RATED_APP = "Rated";
inline constexpr const char* TUTORIAL_COMPLETE = "TutorialComplete";
inline constexpr const char* SST_OFFER_VERSION = "SSTOfferVersion";
inline constexpr const char* CHURN_SCORE = "ChurnScore";
inline constexpr const char* UNDERAGE_USER = "UnderageUser";
inline constexpr const char* OPT_OUT = "OptOut";
inline constexpr const char* TOTAL_HALO_GEMS = "TotHaloGems";
inline constexpr const char* TOTAL_BOOSTS_IN_INVENTORY = "TotBoostInventory";
inline constexpr const char* TOTAL_CRAFTED = "TotCrafted";
inline constexpr const char* GAME_INSTALLED = "GameInstalled";
inline constexpr const char* TIME_SINCE_AD = "TimeSinceAd";
// Text and constant differ here, so searching the code for what the server receives will not turn
// up the uses of the constant.
inline constexpr const char* LEVEL_NUMBER = "LstPlayLvl";
inline constexpr const char* CONSECUTIVE_LOSS = "ConsecutiveLoss";
inline constexpr const char* SESSION_TIME_IN_SECONDS = "SessionTime";
inline constexpr const char* TOTAL_GAMES_LIFETIME = "TotalGamesPlayed";
// Some totals are shortened to "Tot" and others spelled "Total", as in TotalGamesPlayed; neither
// form can be derived from the constant.
inline constexpr const char* TOTAL_STARS_LIFETIME = "TotStars";
inline constexpr const char* MOVED_CLOUDS = "MovedClouds";
inline constexpr const char* CURRENT_DAILY_CHALLENGE_ATTEMPTS = "CurrentDailyChallengeAttempts";
inline constexpr const char* IS_REPLAY = "IsReplay";
inline constexpr const char* TOTAL_POWER_SPENT = "TotalPowerSpent";
inline constexpr const char* EMPTY_CRAFT_SLOTS = "EmptyCraftSlots";
// These three texts share the lower-case start "vireo", with no separator after it.
inline constexpr const char* CROSSPROMO_VIREO_MAXLEVEL = "vireomaxLevel";
inline constexpr const char* CROSSPROMO_VIREO_MONETIZER = "vireomon";
inline constexpr const char* CROSSPROMO_VIREO_LASTSESSION = "vireotimeSinceLastSession";
inline constexpr const char* PARTNERS_BRIGHTMUG_USER = "partnerBrightmugUser";
inline constexpr const char* PARTNERS_TIDEWELL_USER = "partnerTidewellUser";
inline constexpr const char* LEVEL_TYPE = "LevelType";
inline constexpr const char* COIN_BALANCE = "CoinBalance";
inline constexpr const char* HIGHEST_LEVEL_COMPLETED = "HighLvl";
inline constexpr const char* TOTAL_SPEND = "TotSpent";
inline constexpr const char* DAYS_SINCE_LAST_SPEND = "LstPrchDays";
// This text and the next two, like that of HEART_COUNT, begin with "Lumens"; TOTAL_SPEND above
// does not.
inline constexpr const char* LTD_REVENUE = "LumensltdSpend";
inline constexpr const char* LAST_PURCHASE_PACK = "LumensPrevPrch";
inline constexpr const char* AVERAGE_PURCHASE_VALUE = "LumensAvgSpend";
inline constexpr const char* HEART_COUNT = "LumensHearts";
inline constexpr const char* USE_3RD_PARTY_ADS = "Use3rdPartyAds";
inline constexpr const char* NUMBER_OF_FRIENDS = "NumberOfFriends";

// These go around the key of an item, recipe, constellation or kind of level.
inline constexpr const char* WON_PREFIX = "Won";
inline constexpr const char* UNLOCK_PREFIX = "Unlock";
inline constexpr const char* NUM_PREFIX = "Num";
inline constexpr const char* CRAFT_PREFIX = "Craft";
// Neither prefixes nor postfixes contain a separator, so a key K between NUM_PREFIX and this one
// reads "NumKUsed".
inline constexpr const char* USED_POSTFIX = "Used";
inline constexpr const char* COMPLETED_POSTFIX = "Completed";

} // namespace Tessarine::AdParameterNames
