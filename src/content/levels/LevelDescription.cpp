/*
 * Maps asset data onto levels and answers what the game asks of them: stars, coins, a name for
 * metrics and the objective text. The Describe functions tie field names to members, and the
 * FromJson functions read the short written forms. OnLoaded then fills in missing names and
 * rejects a level with too many goals or limits, and the text methods lean on that check. The
 * objective is built from the inside out: a sentence for each goal or limit, a joined text for
 * each list, then one template that holds both.
 */
#include "content/levels/LevelDescription.h"

#include "app/localization/ILocalizer.h"
#include "app/localization/LocalText.h"
#include "content/items/InventoryItem.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/NameAndNumber.h"
#include "content/meta/MetagameDescription.h"
#include "engine/scene/SceneObject.h"
#include "engine/util/Text.h"
#include "features/charms/CharmDescription.h"
#include "features/charms/chests/CharmRewardChest.h"
#include "level/boosts/BoostDescription.h"
#include "profile/IMetagame.h"
#include "profile/LocalRecords.h"
#include "tutorial/DialogSequence.h"

#include <algorithm>

namespace Tessarine {
namespace {

// Compared with a limit's `LimitText` tag, not with its asset name, and the match is exact.
constexpr std::string_view UNSPOKEN_LIMIT = "Butterflies";

// A template, so that goals and limits can share it through methods of the same names. Only a
// value of 1 takes the singular; 0 takes the plural.
std::string SentenceFor(const auto& goalOrLimit, int value)
{
    return value == 1 ? goalOrLimit.GetSingularDescriptionString(value) : goalOrLimit.GetDescriptionString(value);
}

} // namespace

void GoalItem::Describe(Engine::Fields<GoalItem>& fields)
{
    fields.Add("Goal", &GoalItem::Goal).Tunable();
    fields.Add("Value", &GoalItem::Value).Tunable();
}

// The text before the number is looked up as a GoalDescription through `context`, so
// "CollectRed:20" yields that goal with a Value of 20.
GoalItem GoalItem::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    return NameAndNumber::Read(json).To<GoalItem, GoalDescription>(context);
}

void LimitItem::Describe(Engine::Fields<LimitItem>& fields)
{
    fields.Add("Limit", &LimitItem::Limit).Tunable();
    fields.Add("Value", &LimitItem::Value).Tunable();
}

LimitItem LimitItem::FromJson(const Engine::Json& json, Engine::ReadContext& context)
{
    return NameAndNumber::Read(json).To<LimitItem, LimitDescription>(context);
}

// Only the sequence is read here. The trigger keeps its defaults, GameStart and 0 moves, so any
// other moment has to be written out with the fields that Describe names.
LevelDescription::FUETrigger LevelDescription::FUETrigger::FromJson(const Engine::Json& json,
                                                                    Engine::ReadContext& context)
{
    FUETrigger trigger;
    Engine::TypeOf<DialogSequence*>().Read(&trigger.Sequence, json, context);
    return trigger;
}

void LevelDescription::FUETrigger::Describe(Engine::Fields<FUETrigger>& fields)
{
    fields.Add("Trigger", &FUETrigger::Trigger);
    fields.Add("Sequence", &FUETrigger::Sequence);
    fields.Add("TriggerAfterNumberOfMovesTaken", &FUETrigger::TriggerAfterNumberOfMovesTaken).Tunable();
}

// `extraMovesAvailable` is left out on purpose of this list: it belongs to a single play and no
// asset sets it. A new member that assets should fill needs a line here.
void LevelDescription::Describe(Engine::Fields<LevelDescription>& fields)
{
    using Level = LevelDescription;
    fields.Add("TitleLong", &Level::TitleLong);
    fields.Add("SceneFilename", &Level::SceneFilename);
    fields.Add("LevelJSON", &Level::LevelJSON);
    fields.Add("LevelJsonConceptId", &Level::LevelJsonConceptId).Tunable();
    fields.Add("Difficulty", &Level::Difficulty);
    fields.Add("LuckGain", &Level::LuckGain).Tunable();
    fields.Add("IsDDAEnabled", &Level::IsDDAEnabled).Tunable();
    fields.Add("IsAdditionalStepsAutoCalculated", &Level::IsAdditionalStepsAutoCalculated).Tunable();
    fields.Add("Goals", &Level::Goals).Tunable();
    fields.Add("Limits", &Level::Limits).Tunable();
    fields.Add("ScoreBreaks", &Level::ScoreBreaks).Tunable();
    fields.Add("SuggestedBoosts", &Level::SuggestedBoosts);
    fields.Add("Disabled", &Level::Disabled);
    fields.Add("HintText", &Level::HintText);
    fields.Add("CraftingLevel", &Level::CraftingLevel).Tunable();
    fields.Add("RequiresLives", &Level::RequiresLives).Tunable();
    fields.Add("RequiresPlayWithExtraMoves", &Level::RequiresPlayWithExtraMoves).Tunable();
    fields.Add("uniqueNodeType", &Level::uniqueNodeType);
    fields.Add("levelType", &Level::levelType);
    fields.Add("VictoryDialogOverride", &Level::VictoryDialogOverride);
    fields.Add("LevelCompleteAknowledgementOverridePrefab", &Level::LevelCompleteAknowledgementOverridePrefab);
    fields.Add("DisableLastHurrahFireworks", &Level::DisableLastHurrahFireworks).Tunable();
    fields.Add("DisableLastHurrah", &Level::DisableLastHurrah).Tunable();
    fields.Add("DisableIngredientDrops", &Level::DisableIngredientDrops).Tunable();
    fields.Add("OverrideCoinPayouts", &Level::OverrideCoinPayouts).Tunable();
    fields.Add("FUETriggers", &Level::FUETriggers).Tunable();
    fields.Add("UnlockOnWin", &Level::UnlockOnWin);
    fields.Add("ForceChestDropOnFirstWin", &Level::ForceChestDropOnFirstWin).Tunable();
    fields.Add("PreventChestDropOnFirstWin", &Level::PreventChestDropOnFirstWin).Tunable();
    fields.Add("forcedChestColor", &Level::forcedChestColor);
    fields.Add("forcedChestContent", &Level::forcedChestContent);
    fields.Add("overrideSequencePairs", &Level::overrideSequencePairs).Tunable();
}

// The fallback to the asset name must happen before anything searches by `SceneFilename`, as the
// tunables do with "byName".
void LevelDescription::OnLoaded()
{
    SceneFilename = SceneFilename.empty() ? Name() : SceneFilename;
    LevelJsonConceptId = LevelJsonConceptId.empty() ? Name() : LevelJsonConceptId;
    // Each goal and limit needs a token of its own in the localized templates. LimitsText counts
    // on this check, since `at` throws beyond the last token.
    if (Goals.size() > ILocalizer::GOAL_TOKENS.size() || Limits.size() > ILocalizer::LIMIT_TOKENS.size()) {
        throw Engine::DataError("a level has at most three goals and two limits");
    }
}

std::string LevelDescription::Title() const
{
    return Localized(GenerateTitleStringID());
}

// Digits go first and underscores second, because the underscore is not at the end until the
// number is gone: "Fair_07" becomes "Fair_" and then "Fair". All levels of one event that differ
// only in that number thus share a name.
std::string LevelDescription::GetLevelNameForMetrics() const
{
    if (levelType != LevelType::SpecialEvent) {
        return SceneFilename;
    }
    return Engine::Text::TrimEnd(Engine::Text::TrimEnd(SceneFilename, "0123456789"), "_");
}

// The index of the first threshold above the score equals the number of thresholds reached. With
// breaks of 1000, 2000 and 3000, a score of 2000 first misses the one at index 2 and earns 2
// stars, so an exact hit counts. This needs ascending breaks; an empty list gives 0 stars.
int LevelDescription::GetStarsEarned(int score) const
{
    const auto firstMissed = std::ranges::find_if(ScoreBreaks, [score](int threshold) { return threshold > score; });
    return static_cast<int>(firstMissed - ScoreBreaks.begin());
}

int LevelDescription::GetTotalCoinPayout(int numberOfStars) const
{
    // Without this return, 0 stars would wrap to a huge index below and be paid the table's last
    // entry.
    if (numberOfStars <= 0) {
        return 0;
    }
    const auto entry = static_cast<std::size_t>(numberOfStars - 1);
    // The level's own payouts may be shorter than its star count. With overrides of 100 and 200, 2
    // stars pay 200, while 3 stars fall through to entry 2 of the metagame's table.
    if (entry < OverrideCoinPayouts.size()) {
        return OverrideCoinPayouts[entry];
    }
    // A tunable can give a level more stars than the table has entries; that must not cost the player the win.
    const std::vector<int>& payouts = Metagame().Description().TotalCoinPayoutByStar;
    // The empty test comes first because `size() - 1` would wrap on an empty table. With three
    // entries, 5 stars give entry 4, which is held to entry 2.
    return payouts.empty() ? 0 : payouts[std::min(entry, payouts.size() - 1)];
}

std::string LevelDescription::GenerateGoalsAndLimitsString() const
{
    const Replacements parts{{ILocalizer::GOALS, GoalsText()}, {ILocalizer::LIMITS, LimitsText()}};
    return Localized("ObjectiveText", parts);
}

std::string LevelDescription::GoalsText() const
{
    if (Goals.empty()) {
        return {};
    }
    Replacements sentences;
    // The bound covers both lists, so `at` cannot throw here even if there are more goals than
    // tokens.
    for (std::size_t position = 0; position < std::min(Goals.size(), ILocalizer::GOAL_TOKENS.size()); ++position) {
        const GoalItem& item = Goals[position];
        sentences.emplace_back(ILocalizer::GOAL_TOKENS.at(position), SentenceFor(*item.Goal, item.Value));
    }
    // The number of sentences picks the template: two goals ask for "GoalDescription2", which has
    // to place two tokens.
    const std::string id = fmt::format("{}{}", GoalDescription::GOAL_DESCRIPTION, sentences.size());
    return Localized(id, sentences);
}

std::string LevelDescription::LimitsText() const
{
    if (Limits.empty()) {
        return {};
    }
    Replacements sentences;
    for (const LimitItem& item : Limits) {
        if (item.Limit->LimitText != UNSPOKEN_LIMIT) {
            // The token follows the number of sentences so far, not the place in `Limits`. If the
            // first limit is unspoken, the second still takes the first token and the template has
            // no gap.
            sentences.emplace_back(ILocalizer::LIMIT_TOKENS.at(sentences.size()), SentenceFor(*item.Limit, item.Value));
        }
    }
    // Counts spoken limits only: two limits with one unspoken ask for "LimitDescription1".
    const std::string id = fmt::format("{}{}", LimitDescription::LIMIT_DESCRIPTION, sentences.size());
    return Localized(id, sentences);
}

} // namespace Tessarine
