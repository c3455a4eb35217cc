// Lays out every template in each language, and finds the texts that overflow their label or shrink too far.

#include <regex>

#include <nlohmann/json.hpp>

#include "app/App.h"
#include "app/localization/AutomatedLocalizationStringProcessor.h"
#include "app/localization/ILocalizer.h"
#include "assets/ShippedAssetsTest.h"
#include "content/levels/LevelDescription.h"
#include "engine/core/Json.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

namespace Tessarine {
namespace {

using namespace Engine;

/// In design pixels: 14 in the default window.
constexpr float SMALLEST_READABLE_SIZE = 28;
/// Any smaller, and a text no longer looks like its neighbours.
constexpr float SMALLEST_SHARE_OF_SIZE = 0.65f;

/// A label that code fills, and a pattern for the ids of what it may show. Paragraphs grow, and need no row.
struct FilledLabel {
    // The template's name, which LabelIn looks for in each library in turn.
    const char* screen;
    // The path from the template's root down to the object that holds the Label. It must exist, as
    // LabelIn follows it without a check.
    const char* label;
    // A regular expression that has to match the whole id: LevelNumber alone would not take
    // LevelNumber2.
    const char* ids;
};

// A label may have several rows, as the title of DialogFrame does. Each row gets a fresh copy of
// the template and is tried with its own ids, so a failure names the pattern it came from.
constexpr FilledLabel FILLED_LABELS[] = {
    {"TermsDialog", "ContinueButton/Text", "Button(Continue|Confirm)"},
    {"SettingsMapDialog", "AccountButton/Text", "Button(Logout|Facebook)"},
    {"LegalDialog", "UsageSharingButton/Text", "LegalDialog.*UsageSharing"},
    {"UsageSharingDialog", "Prompt", "UsageDialog.*Prompt"},
    {"DialogFrame", "Title",
     "(.*Error|Restore|UsageDialog|Persistence|StoreConfirmation|Event_).*Title|GameOverTitle.*|LevelNumber|"
     "BoostUnlocked"},
    {"GenericYesNoDialog", "YesButton/Text", "Button(Yes|No|OK)|MapLoadError(Retry|Leave)|Persistence.*Continue"},
    {"GenericYesNoDialog", "Checkbox/Text", ".*PreferenceCheckbox"},
    {"AssetErrorDialog", "Advice", "AssetBundleErrorInset"},
    {"LoadingScreen", "Tip", "LoadingMessage.*"},
    {"MapHudLayout", "IslandName/Text", ".*_TitleText"},
    {"MiniMapCard", "Title", "Island.*_TitleText"},
    {"MiniMapCard", "Levels", "MiniMapLevelsCountDisplay"},
    {"SpeakerOnLeft", "Speech", "(Level|Map|OptIn|Constellation|Misc)_.*[0-9]"},
    {"ConstellationsPanel", "CompleteHeader/Title", ".*_Constellation_Name"},
    {"ConstellationCompleteDialog", "Content/Name", ".*_Constellation_Name"},
    {"ConstellationBanner", "Title", ".*Constellation.*_?Title"},
    {"TooltipEntry", "Title", "Tooltip_.*_Title"},
    {"PregameDialog", "LevelTitle", "(Level|Event|Daily)_[^_]*_Title"},
    {"PregameDialog", "ExtraMoves/Text", "PlayWithExtraMoves_Name_.*"},
    {"PregameDialog", "VideoMoves/Text", "PlayWithExtraMoves_Name_.*"},
    {"VideoAdConfimationDialog", "YesButton/Text", "VideoAdConfirmation(Yes|No)Button"},
    {"HudBar", "Medallion/Caption", "Hud(Moves|Time)"},
    {"LevelHUDLayout", "BoardText", ".*_Boost_UsePrompt|HudBoostUsedUp"},
    {"LevelHUDLayout", "ScrambleFailed", "ScrambleFailed"},
    {"SingleBoostUnlockDialog", "Card/Name", ".*_Recipe_Name"},
    {"SingleBoostUnlockDialog", "Card/Description", ".*_Recipe_Description"},
    {"RecipeInView", "Title", ".*_Recipe_Name"},
    {"FormulaActiveCard", "ActiveVideoButton/Text", "VideoSkip|ButtonHurry"},
    {"BuyMissingIngredientsDialog", "Title", "BuyMissingIngredientDialogTitle"},
    {"BuyMissingIngredientsDialog", "BuyButton/Text", "BuyWithCost"},
    {"CraftingReadyTooltip", "Text", "CraftingTooltipBody"},
    {"MapCraftLab", "Status", "Label(BuyMe|Ready)|LivesFull"},
    {"SpeakerOnLeft", "Speech", "DialogSeq_Tutorial_Crafting_.*"},
    {"FormulaCard", "Name", ".*_Recipe_Name"},
    {"FormulaCard", "Description", ".*_Recipe_Description"},
    {"FormulaCardLocked", "Name", "PowerFormulaLockedPower"},
    {"FormulaCardLocked", "Description", "PowerFormulaLocked(Level|Constellation)"},
    {"PositiveThoughts", "TapToOpen", "PositiveThoughtsTapToOpen"},
    {"PositiveThoughts", "Greeting", "PositiveThoughtsGreetings.*"},
    {"PositiveThoughts", "Thought", "PositiveThoughtsMessage.*"},
    {"PositiveThoughts", "Salutation", "PositiveThoughtsSalutation.*"},
    {"AchievementToaster", "Description", "Achievement.*Description"},
    {"PointOfLossOffer", "Text", "(Five|Ten)MovesOffer_Description"},
    {"HubLockedCard", "LockedText", "SurpriseChickenLocked|.*LiveHubLocked"},
    {"DailyChallengeHubPage", "WonText", "DailyChallengesLiveHubUnlocked"},
    {"DailyChallengeHubPage", "PlayChallengeButton/Text", "Button(Play|Replay|Collect)"},
    {"DailyChallengePregameDialog", "PlayButton/Text", "Button(Play|Replay)"},
    {"DailyChallengeWinDialog", "Tally", "DailyChallengeWinMessage.*"},
    {"QuestionOfTheDayHubPage", "QuestionText", "Question.*_Question"},
    {"LlamaSpeech", "Speech", "QuestionOfTheDay.*(Given|Earned)"},
    {"EggPrizeDialog", "Description", "SurpriseChickenPrizeDialogDescription.*"},
    {"LivesWidget", "Text", "LivesFull"},
    {"StoreCell", "Badge/Text", "Store(BestValue|Popular|Sale)"},
    {"StoreLivesCell", "Name", "(heart|infinite_lives)_.*_Name"},
    {"StoreLivesCell", "Details", "(heart|infinite_lives)_.*_Description"},
    {"StoreChestCell", "Name", "chest_.*_Name"},
    {"StoreChestCell", "Contents/Text", "EmojiChestInfo"},
    {"CharmSetRow", "Title", "CharmSet_.*"},
    {"BlueCharmsTab", "ColorName", "CharmColor_.*"},
    {"BlueCharmsTab", "Collected", "CharmsCollected"},
    {"CharmsTooltip", "Charm/Text", "CharmTooltip.*|July2016EventCharm.*"},
    {"CharmsTooltip", "Achievement/Text", "Achievement.*Description"},
    {"CharmPrizeReward", "Title", "CharmPrizeRewardTitle"},
    {"TreasureChestHubPage", "ChestName", "CharmRewardChest_simple_.*|SpinningTitle"},
    {"TreasureChestHubPage", "Rarity/Text", "CharmChestRarity.*"},
    {"OutOfLivesDialog", "AskFriendsButton/Text", "Button(Facebook|LoggingIn|AskFriends|GrantPermission)"},
    {"DialogFrame", "Title", "(TooMany.*|ZeroLife|RequestNotAvailable|.*Locked)Title|Send(Message|ingGift)Label"},
    {"MessageCell", "Description", "MessageCell.*"},
    {"GiftReceipt", "Text", ".*Gift_Received"},
    {"ProfileDialogCell", "Caption", "ProfileDialogCell.*"},
    {"PlayerProfileDialog", "Birthday", "ProfileDialogBirthdayText"},
    {"LeaderBoardStarCell", "Name", "StarCountSingular|You"},
    {"SocialSdkNotice", "Heading", "Specific.*Title"},
    {"Store", "Trouble", "StoreConfirmationDialogFail(No.*|IAPDisabled)"},
};

/// The text of an id, with a long number for each token.
std::string SampleOf(const std::string& id)
{
    // Braces only. Rich-text tags stay in the sample, since the label is to lay them out as it
    // would in the game.
    static const std::regex token(R"(\{[^}]*\})");
    // For example, "{0} of {1}" becomes "888 of 888". The text is in the language that the game
    // was started in.
    return std::regex_replace(App::Localizer().GetLocalizedString(id), token, "888");
}

// The ids come from the English tables whatever language is being tried, and SampleOf then finds
// the text in the current one. This relies on the languages having the same ids, which
// StringTablesTest checks.
std::vector<std::string> AllIds()
{
    std::vector<std::string> ids;
    for (const AssetFile* file : Resources::Library().FilesEndingIn("strings/en-US.json")) {
        const Json table = ParseJson(file->read());
        for (const auto& [id, text] : table.items()) {
            ids.push_back(id);
        }
    }
    return ids;
}

// Puts the text into the label and leaves it there, so that one label can be tried with many texts
// in a row.
void ExpectFit(Label& label, const std::string& text)
{
    label.SetText(text);
    // The layout has to be brought up to date first, or the two checks below would judge the text
    // before.
    Layout::Flush();
    // The stricter of the two limits counts. A label of size 60 may shrink to 39, its share, while
    // one of size 40 has a share of 26 and so is held to 28.
    const float least = std::max(SMALLEST_READABLE_SIZE, SMALLEST_SHARE_OF_SIZE * label.FontSize());
    EXPECT_TRUE(label.Fits()) << '"' << text << "\" overflows " << label.Owner().Path();
    EXPECT_GE(label.ShownFontSize(), least) << '"' << text << "\" is too small in " << label.Owner().Path();
}

class TextFit : public Testing::ShippedAssetsTest, public testing::WithParamInterface<const char*> {
protected:
    // The language must be chosen in the constructor, because SetUp runs after it and already
    // boots the game.
    TextFit() { options.locale = GetParam(); }

    /// A copy with all of its parts showing and none of its behaviour.
    Handle<SceneObject> MockUp(const Template& original)
    {
        // Made when the first copy is needed and then shared by all the copies of one test. Each
        // test has its own fixture, and so its own canvas.
        if (!canvas) {
            canvas = Build(R"({ "Canvas": {} })");
        }
        // The copy starts inactive so that its behaviour can be taken away before it is shown.
        // Activating it first would let the components run.
        const auto copy = InstantiateInactive(original.Root(), canvas);
        for (const auto& component : copy->FindAllInChildren<Component>(Inactive::Include)) {
            // What takes part in the layout has to stay, or the measurements would mean nothing.
            // The string processors stay because FixedLabels reads the ids from them.
            if (!component.As<LayoutParticipant>() && !component.As<AutomatedLocalizationStringProcessor>()) {
                DestroyNow(component);
            }
        }
        ShowAll(*copy);
        return copy;
    }

    // Searches the libraries in their order, the shared resources first, so a name that is also in
    // a bundle is taken from the resources. Each call makes another copy, and the caller may
    // change its label freely.
    Label& LabelIn(std::string_view screen, std::string_view path)
    {
        for (AssetLibrary* library : libraries) {
            if (const Template* found = library->Load<Template>(screen)) {
                return *MockUp(*found)->FindDescendant(path)->Find<Label>();
            }
        }
        // A reference has to be returned, so a misspelt screen cannot be reported as a mere failed
        // expectation. The exception ends the test.
        throw std::runtime_error(fmt::format("There is no template {}", screen));
    }

private:
    static void ShowAll(SceneObject& object)
    {
        // Activating the root would not be enough, since a child that is switched off itself would
        // stay hidden and escape the layout.
        object.SetActive(true);
        for (const auto& child : object.Children()) {
            ShowAll(*child);
        }
    }

    Handle<SceneObject> canvas;
};

TEST_P(TextFit, FixedLabels)
{
    for (AssetLibrary* library : libraries) {
        for (const Template* original : library->LoadAll<Template>()) {
            // Saves copying a template that has no fixed text. The original is searched with its
            // hidden parts, because they will be showing in the copy.
            if (!original->Root()->FindInChildren<AutomatedLocalizationStringProcessor>(Inactive::Include)) {
                continue;
            }
            // Hidden parts need no mention here, as MockUp has switched everything on.
            for (const auto& fixed : MockUp(*original)->FindAllInChildren<AutomatedLocalizationStringProcessor>()) {
                if (!fixed->stringID.empty()) {
                    // The processor and the label it fills sit on the same object.
                    ExpectFit(*fixed->Owner().Find<Label>(), SampleOf(fixed->stringID));
                }
            }
        }
    }
}

TEST_P(TextFit, LabelsThatCodeFills)
{
    const std::vector<std::string> ids = AllIds();
    for (const FilledLabel& filled : FILLED_LABELS) {
        SCOPED_TRACE(filled.ids);
        // One copy serves for all the ids of a row.
        Label& label = LabelIn(filled.screen, filled.label);
        const std::regex pattern(filled.ids);
        for (const std::string& id : ids) {
            if (std::regex_match(id, pattern)) {
                ExpectFit(label, SampleOf(id));
            }
        }
        // Reads the text that the last call of ExpectFit left behind, to notice a pattern that has
        // gone out of step with the ids.
        EXPECT_NE(label.Text(), "") << "no id matches";
    }

    // A level's goals are put together by the level itself and have no single id to match, so they
    // are tried apart from the table, all in one label.
    Label& objective = LabelIn("GoalsBalloon", "Text");
    for (AssetLibrary* library : libraries) {
        for (const LevelDescription* level : library->LoadAll<LevelDescription>()) {
            ExpectFit(objective, level->GenerateGoalsAndLimitsString());
        }
    }
}

// Names of test parameters may not contain a hyphen, so each is cut to its first two letters,
// fr-FR to fr. These must stay distinct: a second variant of one language would clash.
INSTANTIATE_TEST_SUITE_P(, TextFit, testing::Values("en-US", "fr-FR", "it-IT", "de-DE", "es-ES", "pt-BR"),
                         [](const auto& info) { return std::string(info.param, 2); });

} // namespace
} // namespace Tessarine
