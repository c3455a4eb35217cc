/*
 * Checks the sentences put together from goals and limits, and then that the content has its
 * translations. The first test builds throwaway levels from JSON and compares whole sentences, so
 * it depends on the exact wording. The second loads the real content, gathers its texts in one
 * list and searches them for the localizer's mark for an absent entry.
 */
#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "content/items/InventoryItem.h"
#include "content/levels/GoalDescription.h"
#include "content/levels/LevelDescription.h"
#include "content/levels/LimitDescription.h"
#include "content/maps/LossDescriptions.h"
#include "content/meta/MetagameDescription.h"
#include "support/ServicesTest.h"

using namespace Tessarine;
namespace Resources = Engine::Resources;

namespace {

using ContentTextTest = Testing::ServicesTest;

TEST_F(ContentTextTest, AnObjectiveIsOneSentenceOfGoalsAndLimits)
{
    // Amounts choose the wording: 1 takes the singular, and ClearDirt with 0 asks for all of it.
    // The Butterflies limit goes unsaid beside Moves, in either order, and gets its own "before"
    // clause when it stands alone.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {R"("CollectRed:1")", R"("Moves:1")", "collect 1 red gem within 1 move"},
        {R"("CollectRed:2", "ClearDirt:0", "ReachScore:900")", R"("Moves:9", "Seconds:30")",
         "collect 2 red gems, dig up all the dirt and score 900 points within 9 moves and 30 seconds"},
        {R"("CollectButterflies:5")", R"("Moves:9", "Butterflies:1")", "catch 5 butterflies within 9 moves"},
        {R"("CollectButterflies:5")", R"("Butterflies:1", "Moves:9")", "catch 5 butterflies within 9 moves"},
        {R"("CollectRed:5")", R"("Butterflies:1")", "collect 5 red gems before the butterflies get away"},
        {R"("CollectRed:5")", "", "collect 5 red gems"},
    };
    int number = 0;
    for (const auto& [goals, limits, objective] : cases) {
        // Each case needs a name of its own, so that Get returns the new level and not one loaded
        // earlier.
        const std::string name = fmt::format("Case{}", ++number);
        Resources::AddText(name + ".assets.json",
                           fmt::format(R"({{"{}": {{"type": "LevelDescription", "Goals": [{}], "Limits": [{}]}}}})",
                                       name, goals, limits));
        EXPECT_EQ(Resources::Get<LevelDescription>(name).GenerateGoalsAndLimitsString(),
                  fmt::format("Your task: {}!", objective));
    }
}

TEST_F(ContentTextTest, AllContentHasItsTexts)
{
    std::vector<std::string> texts;
    // For content that offers only a string id; the others translate their texts themselves.
    const auto addById = [&](const std::string& id) { texts.push_back(App::Localizer().GetLocalizedString(id)); };
    for (const GoalDescription* goal : Resources::Library().LoadAll<GoalDescription>()) {
        texts.push_back(goal->GetSingularDescriptionString(1) + goal->GetGoalTypeDescriptionString());
    }
    for (const LimitDescription* limit : Resources::Library().LoadAll<LimitDescription>()) {
        // One and two ask for the singular and the plural, which are separate texts.
        texts.push_back(limit->GetSingularDescriptionString(1) + limit->GetDescriptionString(2));
    }
    for (const InventoryItem* item : Resources::Library().LoadAll<InventoryItem>()) {
        texts.push_back(item->NameSingular() + item->NamePlural());
    }
    for (const LossDescription* loss : LossDescriptions::All()->Items()) {
        addById(loss->GetUserFacingLossStringID());
    }
    const auto& metagame = Resources::Get<MetagameDescription>(MetagameDescription::ResourceFile);
    // The ids are made from the position in LoadingMessages, so its length decides how many must
    // exist.
    for (int tip = 0; tip < std::ssize(metagame.LoadingMessages); ++tip) {
        addById(MetagameDescription::GenerateLoadingMessageStringID(tip));
    }
    for (const CampaignDescription* island : metagame.MainCampaignList->campaignList) {
        addById(island->GenerateTitleStringID());
        for (const LevelDescription* level : island->LevelDescriptions) {
            texts.push_back(level->Title() + level->GenerateGoalsAndLimitsString());
        }
    }
    for (const std::string& text : texts) {
        // Entries may be several texts joined together, so the mark is sought anywhere and not
        // just at the front.
        EXPECT_THAT(text, testing::Not(testing::HasSubstr(ILocalizer::MISSING_PREFIX)));
    }
}

} // namespace
