/*
 * Builds the text dictionary that describes the player in an ad request, gathering inventory,
 * progress, spending and social state from the objects that hold them. ConstructParamDictionary is
 * the way in: if there is a local player, it runs the general steps first and then the game
 * parameters under a guard. The steps all write into one map by plain assignment, so where two use
 * the same key, the later one wins. A step that lacks its data either sends a fallback such as 0
 * or "none", or leaves the key out, and that difference is visible in the request.
 */
#include "app/IPlayer.h"
#include "content/maps/Counters.h"
#include "engine/util/Numbers.h"
#include "features/constellations/Constellations.h"
#include "features/constellations/ConstellationsPlayerProfile.h"
#include "features/crafting/ICraftLabs.h"
#include "features/crafting/Recipes.h"
#include "level/boosts/Boosts.h"
#include "profile/IMetagame.h"
#include "profile/LevelProgress.h"
#include "profile/LocalRecords.h"
#include "services/ads/placements/AdParameterNames.h"
#include "services/ads/placements/AdRegistry.h"
#include "services/ads/placements/FennixManager.h"
#include "services/links/PartnerAffiliations.h"
#include "services/tunables/ServerSideTunablesManager.h"
#include "shell/legal/AgeCompliance.h"
#include "social/SocialFactory.h"
#include "store/purchase/IMTX.h"
#include "store/serveroffers/PromotionCloudStorageHelper.h"
#include "telemetry/WendermoorObject.h"

#include <set>

// How a request describes the player. The server's rules match these texts as they are, "True" beside "true".
namespace Tessarine {

using namespace AdParameterNames;
using GameVariables = FennixManager::GameVariables;

namespace {

// Takes 64 bits so that the inventory sums pass without narrowing; an int widens on the way in.
std::string Whole(std::int64_t number)
{
    return std::to_string(number);
}

std::string Decimal(float number)
{
    return Engine::Numbers::ToString(number);
}

std::string LowBool(bool flag)
{
    return flag ? "true" : "false";
}

// Not interchangeable with LowBool: the two spell the same flag differently, and the spelling is
// part of what the server compares.
std::string CapBool(bool flag)
{
    return Engine::Text::FromBool(flag);
}

Meta::ConstellationsPlayerProfile& FullProfile()
{
    return Meta::ConstellationsPlayerProfile::Local();
}

/// Each item's quantity under its key; returns their sum.
std::int64_t AddQuantities(GameVariables& variables, const std::string& prefix, const auto& items)
{
    // Wider than the int quantities, so that adding many of them does not overflow. Quantities of
    // 3 and 2 write two keys and return 5.
    std::int64_t total = 0;
    for (const InventoryItem* item : items) {
        const int quantity = FullProfile().GetInventory().QuantityInInventory(item);
        variables[prefix + item->Key()] = Whole(quantity);
        total += quantity;
    }
    return total;
}

void ConstructUniversalParameters(GameVariables& variables)
{
    using Engine::Text::ToLower;
    WendermoorObject& reporter = WendermoorObject::Instance();
    const ServerSideTunablesManager& tunables = ServerSideTunablesManager::Instance();
    // Country, version and the two registry texts are lowered here because letter case matters to
    // the comparison; the test groups and the offer version go out just as they are received.
    variables[UUID] = App::PlugIns().GetVendorID();
    variables[COUNTRY] = ToLower(App::PlugIns().GetCurrCountryCode());
    variables[MONETIZED] = LowBool(reporter.IsMonetized());
    variables[TOTAL_PURCHASES] = Whole(reporter.GetTotalPurchaseCount());
    variables[GAMES_SINCE_SESSION_START] = Whole(reporter.GamesSinceSessionStart());
    variables[DAYS_SINCE_INSTALL] = Whole(reporter.DaysSinceInstall());
    variables[BUILD_VERSION] = ToLower(App::PlugIns().GetInternalVersionString());
    variables[CONNECTED_TO_FB] = LowBool(SocialFactory::Facebook().IsAuthenticated());
    variables[FAILED_LAST_GAME] = CapBool(reporter.FailedLastGame());
    variables[TEST_GROUPS] = tunables.GetTestAssignmentSummaryString();
    variables[AGE_VERIFIED] = ToLower(AdRegistry::AGE_VERIFIED.Read());
    variables[CLIENT_TEST] = ToLower(AdRegistry::CLIENT_TEST.Read());
    variables[RATED_APP] = LowBool(reporter.GetRatedTheGame());
    variables[TUTORIAL_COMPLETE] = LowBool(reporter.GetFUECompleted());
    variables[SST_OFFER_VERSION] = tunables.GetOfferString("version");
    variables[CHURN_SCORE] = Decimal(FullProfile().GetChurnRisk());
    // The flag is the reverse of the check, so a player who is age compliant is sent as "False".
    variables[UNDERAGE_USER] = CapBool(!AgeCompliance::GetInstance().IsAgeCompliant());
    variables[OPT_OUT] = CapBool(FullProfile().GetHasOptedOut());
}

void AddRecipeUnlockStatusParameters(GameVariables& variables)
{
    // Locked recipes are sent too, as "false", rather than being left out.
    for (const RecipeDescription* recipe : Recipes::All()->Items()) {
        variables[UNLOCK_PREFIX + recipe->Key()] = LowBool(FullProfile().GetInventory().IsUnlocked(recipe));
    }
}

void AddBoostCountInInventoryParameters(GameVariables& variables)
{
    const std::int64_t total = AddQuantities(variables, NUM_PREFIX, Boosts::All()->Items());
    variables[TOTAL_BOOSTS_IN_INVENTORY] = Whole(total);
    // A counter that has no value is sent as 0, so the key is present either way.
    variables[TOTAL_CRAFTED] = Whole(FullProfile().GetCounters().GetProfileValue(Counters::CraftedItems()).value_or(0));
}

void AddBoostsUsedParameters(GameVariables& variables)
{
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        // Here the boost's key comes before a postfix, while its inventory count puts a prefix in
        // front, which keeps the two figures of one boost apart.
        variables[boost->Key() + USED_POSTFIX] = Whole(FullProfile().GetStats().Value(boost));
    }
}

/// This phone does not tell of other games.
void FindOtherInstalledGames(GameVariables& variables)
{
    variables[GAME_INSTALLED] = Whole(0);
}

void AddProgressParameters(GameVariables& variables)
{
    const Meta::LevelProgress& progress = FullProfile().GetLevelProgress();
    variables[CONSECUTIVE_LOSS] = Whole(WendermoorObject::Instance().GetConsecutiveLoss());
    variables[SESSION_TIME_IN_SECONDS] = Whole(WendermoorObject::Instance().SessionLengthInSec());
    variables[TOTAL_GAMES_LIFETIME] = Whole(progress.GetTotalAttempts());
    variables[TOTAL_STARS_LIFETIME] = Whole(progress.GetTotalStarsEarned());
    variables[MOVED_CLOUDS] = LowBool(FullProfile().GetHasMovedClouds());
    variables[WON_PREFIX + std::string("DailyChallenge")] = LowBool(progress.GetHasCompletedADailyChallenge());
    variables[CURRENT_DAILY_CHALLENGE_ATTEMPTS] = Whole(progress.GetDailyChallengeAttempts());
}

// Works in two passes. The first reads the unlocked labs, counting idle ones and noting the recipe
// in each; the second fills in the boosts that no lab holds.
void AddCraftingParameters(GameVariables& variables)
{
    Crafting::ICraftLabs& labs = *Metagame().CraftingLabs();
    std::set<std::string> recipesInLabs;
    int emptySlots = 0;
    for (int index = 0; index < labs.UnlockedLabCount(); ++index) {
        const Crafting::ICraftLab* lab = labs.GetLab(index);
        // A null lab is not counted as empty. With three unlocked labs, one null, one idle and one
        // busy, the count is 1.
        if (lab && !lab->IsBusy()) {
            ++emptySlots;
        }
        if (const RecipeDescription* recipe = lab ? lab->CurrentRecipe() : nullptr) {
            // Remembered so that the boost loop below does not overwrite this state. If two labs
            // hold the same recipe, the state of the later lab stands.
            recipesInLabs.insert(recipe->Key());
            variables[CRAFT_PREFIX + recipe->Key() + COMPLETED_POSTFIX] = LowBool(lab->IsComplete());
        }
    }
    // Boosts are matched to recipes by key alone. A boost in no lab is sent as "False" with a
    // capital, one still being made as "false", so changing either helper would alter what the
    // server sees.
    for (const BoostDescription* boost : Boosts::All()->Items()) {
        if (!recipesInLabs.contains(boost->Key())) {
            variables[CRAFT_PREFIX + boost->Key() + COMPLETED_POSTFIX] = CapBool(false);
        }
    }
    variables[EMPTY_CRAFT_SLOTS] = Whole(emptySlots);
}

void AddConstellationParameters(GameVariables& variables)
{
    const ConstellationsController& controller = FullProfile().constellationsController();
    for (const ConstellationDescription* constellation : Constellations::All()->Items()) {
        variables[constellation->Key() + COMPLETED_POSTFIX] =
            LowBool(controller.IsConstellationComplete(*constellation));
    }
}

void AddCrossPromoParameters(GameVariables& variables)
{
    const auto read = [](const char* key) {
        return PromotionCloudStorageHelper::GetCrossPromoData("vireo", key, false);
    };
    // Both this value and the next are optional: when nothing is stored, the key is left out
    // instead of being sent empty.
    if (const std::string maxLevel = read("maxLevel"); !maxLevel.empty()) {
        variables[CROSSPROMO_VIREO_MAXLEVEL] = maxLevel;
    }
    if (const std::string monetizer = read("mon"); !monetizer.empty()) {
        variables[CROSSPROMO_VIREO_MONETIZER] = monetizer;
    }
    // Text that does not parse as a date leaves the key out. A session 2 hours and 15 minutes ago
    // is sent as 15, not as 135.
    if (const auto lastSession = Engine::DateTime::Parse(read("lastSessionTimestamp"))) {
        // The minutes beyond whole hours, as the server has always been sent.
        variables[CROSSPROMO_VIREO_LASTSESSION] = Whole((Engine::Clock::UtcNow() - *lastSession).Minutes());
    }
}

void AddPartnerParameters(GameVariables& variables)
{
    const auto isAffiliated = [](const char* partner) {
        // The instance may be null, in which case the player counts as unaffiliated and "False" is
        // sent.
        return PartnerAffiliations::Instance() && PartnerAffiliations::Instance()->IsAffiliatedWithPartner(partner);
    };
    variables[PARTNERS_BRIGHTMUG_USER] = CapBool(isAffiliated(PartnerAffiliations::Brightmug));
    variables[PARTNERS_TIDEWELL_USER] = CapBool(isAffiliated(PartnerAffiliations::Tidewell));
}

void AddSpendingParameters(GameVariables& variables)
{
    WendermoorObject& reporter = WendermoorObject::Instance();
    const float revenue = reporter.GetTotalPurchases();
    const int purchases = reporter.GetTotalPurchaseCount();
    variables[TOTAL_SPEND] = Whole(reporter.TotalSpend());
    variables[DAYS_SINCE_LAST_SPEND] = Whole(reporter.DaysSinceLastPurchase());
    variables[LTD_REVENUE] = Decimal(revenue);
    variables[LAST_PURCHASE_PACK] = MTX::GetManager().GetLastTransactionId().value_or("none");
    // The test keeps a player without purchases from causing a division by zero and sends 0 for
    // them. Revenue of 9 over 2 purchases gives 4.5.
    variables[AVERAGE_PURCHASE_VALUE] = Decimal(purchases < 1 ? 0 : revenue / static_cast<float>(purchases));
}

// A network that has not loaded its data yet gives 0 friends, the same as a loaded but empty list.
// A missing network, or a loaded one without a list, logs an error and leaves the key out.
void AddFriendParameters(GameVariables& variables)
{
    const ISocial* facebook = SocialFactory::GetSocialNetworkManager(SocialNetwork::Facebook);
    if (!facebook) {
        Engine::Log::Error("FacebookManager is null in FennixManager.ConstructGameParameters");
    } else if (!facebook->IsDataLoaded()) {
        variables[NUMBER_OF_FRIENDS] = Whole(0);
    } else if (const auto friends = facebook->GetFriendIds()) {
        variables[NUMBER_OF_FRIENDS] = Whole(std::ssize(*friends));
    } else {
        Engine::Log::Error("Friend list is null in FennixManager.ConstructGameParameters");
    }
}

} // namespace

GameVariables FennixManager::ConstructParamDictionary() const
{
    GameVariables variables;
    // The steps below read the player's profile, so without a player the result is an empty
    // dictionary, not a partly filled one.
    if (!App::Instance().HasLocalPlayer()) {
        Engine::Log::Error("Player inventory is null in FennixManager.ConstructGameParameters");
        return variables;
    }
    ConstructUniversalParameters(variables);
    AddIngredientCountInInventoryParameters(variables);
    AddRecipeUnlockStatusParameters(variables);
    AddBoostCountInInventoryParameters(variables);
    AddBoostsUsedParameters(variables);
    FindOtherInstalledGames(variables);
    // An exception in the game parameters ends only that step. The lambda writes to the map by
    // reference, so values set before the exception are still returned. The calls above are
    // outside the guard, and an exception from them leaves this method.
    Engine::Log::Guard("Caught an exception in FennixManager.ConstructGameParameters",
                       [&] { ConstructGameParameters(variables); });
    return variables;
}

void FennixManager::AddIngredientCountInInventoryParameters(GameVariables& variables) const
{
    const std::int64_t total = AddQuantities(variables, "", IngredientList);
    variables[TOTAL_HALO_GEMS] = Whole(total);
}

// The order matters in two ways: an exception drops whatever comes after it, and later assignments
// replace earlier ones.
void FennixManager::ConstructGameParameters(GameVariables& variables) const
{
    // The earliest date marks that no ad was drawn. The minutes are worked out even then, but -1
    // is sent in their place.
    const bool hasSeenAd = timeSinceAd != Engine::DateTime::MinValue();
    const int minutesSinceAd = Engine::Numbers::Saturate((Engine::Clock::UtcNow() - timeSinceAd).TotalMinutes());
    variables[TIME_SINCE_AD] = Whole(hasSeenAd ? minutesSinceAd : -1);
    // Levels are counted from 1 in the field and from 0 in the request: level 12 is sent as 11,
    // and the initial -1 as -2. Widening first keeps the subtraction from overflowing.
    variables[LEVEL_NUMBER] = Whole(std::int64_t{lastPlayedLevel} - 1);
    AddProgressParameters(variables);
    variables[IS_REPLAY] = CapBool(isReplay);
    variables[TOTAL_POWER_SPENT] = Whole(WendermoorObject::Instance().GetTotalPowerSpent());
    AddCraftingParameters(variables);
    AddConstellationParameters(variables);
    AddCrossPromoParameters(variables);
    AddPartnerParameters(variables);
    // Promotion handlers receive the map filled so far and can replace values in it. Keys assigned
    // below this call, such as the level type and coin balance, override what a handler set.
    AddPromotionParameters(variables);

    const Meta::IMetagame& metagame = Metagame();
    // Parsing may yield no value, and the comparison with true then fails, so an unreadable entry
    // counts as a normal level.
    const bool wasDaily = Engine::Text::ParseBool(AdRegistry::LAST_PLAYED_LEVEL_IS_DAILY_CHALLENGE.Read()) == true;
    variables[LEVEL_TYPE] = wasDaily ? "DailyChallenge" : "Normal";
    variables[COIN_BALANCE] = Whole(FullProfile().GetInventory().QuantityInInventory(Currency));
    variables[HIGHEST_LEVEL_COMPLETED] = Whole(metagame.GetHighestLevelCompleted(metagame.MainCampaign()));
    AddSpendingParameters(variables);
    variables[HEART_COUNT] = Whole(metagame.CurrentLives());
    // Reversed on purpose: a device low on memory is sent as "False".
    variables[USE_3RD_PARTY_ADS] = CapBool(!LowMemoryDeviceChecker::IsLowMemoryDevice());
    AddFriendParameters(variables);
}

} // namespace Tessarine
