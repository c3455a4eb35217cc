/*
 * Awards charms straight through their descriptions and reads the outcome back from the inventory,
 * the profile's counters and stats, and the events heard. The widget tests take a second road: a
 * widget is given a charm, its template downloads over some frames, and the picture, the sound
 * bank or the placeholder is looked at afterwards. Start() has to run first where charms are
 * shown, because it waits out the bulk download that a boot sets going. After that, a widget's own
 * download is awaited with WaitForTemplates().
 */
#include "FeaturesTest.h"

#include "app/events/EventManager.h"
#include "content/maps/Counters.h"
#include "content/maps/Stats.h"
#include "engine/scene/Template.h"
#include "engine/sound/EventPlayer.h"
#include "engine/time/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "features/charms/CharmColor.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/StaticCharmList.h"
#include "support/PlayerTest.h"
#include "support/engine/Screenshot.h"

namespace {

using namespace Tessarine;
using AwardType = Events::CharmAwarded::Type;
using Charms = StaticCharmList;
using testing::ElementsAre;

class CharmsTest : public Testing::FeaturesTest {
protected:
    void Start()
    {
        BootToTitle();
        // Both halves are needed: before the bulk download has begun, nothing is downloading
        // either, so the second half alone would be true too early.
        WaitUntil([] { return CharmWidget::HasCharmsDownloadHappened() && !CharmWidget::IsDownloadingAllCharms(); });
    }

    // A counter without a profile value reads as 0, so a test can compare counts without having
    // touched the counter first.
    static int Count(const ICounter* counter) { return Profile().GetCounters().GetProfileValue(counter).value_or(0); }
    static int BestSet() { return Profile().GetStats().Value(Stats::MaxCharmsInASetProfileAbsolute()); }

    static Engine::Handle<CharmWidget> NewWidget(const CharmDescription* charm, CharmWidget::ObjectHandle parent = {})
    {
        return CharmWidget::CreateCharmWidget(Engine::LoadTemplate("CharmButton"), charm, parent);
    }

    static bool WaitForTemplates()
    {
        // Hands on whether the wait succeeded, so callers assert it; going on after a failed wait
        // would inspect half-loaded widgets.
        return WaitUntil([] { return !CharmWidget::AreCharmsDownloading(); });
    }
};

// The whale is given 1 + 2 + 1 = 4 times. The bought pair raises the quantity but not the
// duplicate counter, which ends at 1 for the last chest. The dolphin comes with quantity 0 and is
// unlocked all the same, which makes two collected charms, yet it stays out of the recently
// unlocked list. Each of the four calls sends one event.
TEST_F(CharmsTest, AwardsCountNewCharmsAndDuplicatesByTheirKind)
{
    Start();
    const Testing::Heard<Events::CharmAwarded> awards(App::EventManager());
    const CharmDescription& whale = *Charms::animalsea_1_whale();
    whale.AwardThisCharm(1, AwardType::TreasureChest);
    whale.AwardThisCharm(2, AwardType::PurchasedChest);
    whale.AwardThisCharm(1, AwardType::TreasureChest);
    Charms::animalsea_6_dolphin()->AwardThisCharm(0, AwardType::SetCompletion);

    EXPECT_EQ(Inventory().QuantityInInventory(&whale), 4);
    EXPECT_TRUE(Inventory().IsUnlocked(Charms::animalsea_6_dolphin()));
    EXPECT_EQ(Count(Counters::CharmsCollected()), 2);
    EXPECT_EQ(Count(Counters::DuplicateCharmsCollected()), 1);
    EXPECT_THAT(Profile().GetRecentlyUnlockedCharms(), ElementsAre("animalsea_1_whale"));
    ASSERT_EQ(awards.size(), 4u);
    EXPECT_TRUE(awards[0].firstUnlock && !awards[1].firstUnlock);
}

TEST_F(CharmsTest, TheNextNewCharmAlsoCountsThoseOfAnotherDevice)
{
    Start();
    Charms::animalsea_1_whale()->AwardThisCharm(1, AwardType::TreasureChest);
    // Unlocking in the inventory goes round AwardThisCharm, as charms from another device would.
    // The next new charm then brings the counter to the number owned, 1 + 2 + 1 = 4, where plain
    // counting of awards would give 2.
    Inventory().Unlock({Charms::fruit_peach(), Charms::fall_acorn()});
    Charms::cat_happy()->AwardThisCharm(1, AwardType::TreasureChest);
    EXPECT_EQ(Count(Counters::CharmsCollected()), 4);
}

TEST_F(CharmsTest, TheBestSetLeavesOutAchievementsAndBoughtCharms)
{
    Start();
    Charms::achiever_gold()->AwardThisCharm(1, AwardType::Achievement);
    for (const CharmDescription* charm : Charms::cat_happy()->setDescription()->charms) {
        charm->AwardThisCharm(1, AwardType::PurchasedChest);
    }
    // This charm came from a bought chest a moment ago, so a later treasure chest only repeats it
    // and must not bring its set into the stat.
    Charms::cat_happy()->AwardThisCharm(1, AwardType::TreasureChest);
    EXPECT_EQ(BestSet(), 0);

    for (const CharmDescription* charm : Charms::fruit_peach()->setDescription()->charms) {
        charm->AwardThisCharm(1, AwardType::TreasureChest);
    }
    EXPECT_EQ(BestSet(), 6);
}

TEST_F(CharmsTest, ASeasonalSetOutlastsItsSeasonOnlyForWhoeverHasBegunIt)
{
    Start();
    const CharmSetDescription& set = *Charms::fall_acorn()->setDescription();
    // Moves the clock before asking, since availability depends on the present time. Both bounds
    // are probed through it: on the opening date itself the set is still shut, a day later it is
    // open, and on the end date it is shut again.
    const auto isAvailableAt = [&](const std::string& date, int days) {
        Engine::Clock::SetUtcNow(Engine::DateTime::Parse(date)->AddDays(days));
        return set.IsCurrentlyAvailable();
    };
    EXPECT_FALSE(isAvailableAt(set.availabilityDate, 0));
    EXPECT_TRUE(isAvailableAt(set.availabilityDate, 1));
    EXPECT_FALSE(isAvailableAt(set.availabilityEndDate, 0));
    // One owned charm is enough to keep the set open, here 100 days past its end.
    Charms::fall_acorn()->AwardThisCharm(1, AwardType::Cheat);
    EXPECT_TRUE(isAvailableAt(set.availabilityEndDate, 100));
}

TEST_F(CharmsTest, ColoursAreFoundInAnyCaseAndGoldIsNeverDrawn)
{
    Boot();
    const CharmColorList& colors = *CharmColorList::Instance();
    EXPECT_EQ(colors.GetCharmColor("RED")->Name(), "red");
    // An unknown name falls back to the first colour of the list instead of giving null, so
    // callers can use the result without a check.
    EXPECT_EQ(colors.GetCharmColor("mauve"), colors.Items[0]);
    std::set<std::string> drawn;
    for (int draw = 0; draw < 100; ++draw) {
        Engine::Clock::Advance(Engine::TimeSpan(1));
        drawn.insert(colors.GetRandomCharmColor()->Name());
    }
    // The std::set has sorted the names and dropped repeats, hence the alphabetical order. The
    // match is exact: it fails if gold turns up, and also if one of these seven never came in the
    // 100 draws.
    EXPECT_THAT(drawn, ElementsAre("blue", "green", "orange", "purple", "red", "white", "yellow"));
}

TEST_F(CharmsTest, AWidgetShowsTheLastCharmItWasGivenFittedAndTinted)
{
    Start();
    const auto widget = NewWidget(Charms::cat_sad(), Build(R"({"size": [120, 60]})"));
    // The second charm is set while the first may still be loading. Only one picture may be left
    // at the end, and it has to be the later one.
    widget->SetCharm("fruit_peach");
    widget->ShowAsLocked(true);
    ASSERT_TRUE(WaitForTemplates());
    Step();
    EXPECT_EQ(widget->CharmDesc(), Charms::fruit_peach());
    const auto pictures = widget->Owner().FindAllInChildren<Engine::CanvasGroup>();
    ASSERT_EQ(pictures.size(), 1u);
    // Width and height are fitted separately: the parent's 120 by 60 gives 0.5 and 0.25, both a
    // division by 240.
    EXPECT_EQ(pictures[0]->Owner().LocalScale(), Engine::Vec3(0.5f, 0.25f, 1));
    EXPECT_LT(pictures[0]->GetColor().r, 0.5f);

    const Testing::Heard<Events::CharmClicked> clicks(App::EventManager());
    widget->OnClick();
    // A blank key takes the charm away. The click that follows sends no event, so the count stays
    // at the one from before.
    widget->SetCharm(" ");
    widget->OnClick();
    Step();
    EXPECT_EQ(clicks.size(), 1u);
    EXPECT_FALSE(widget->Owner().FindInChildren<Engine::Label>());
}

TEST_F(CharmsTest, AFamilysSoundBankStaysForAsLongAsAnyWidgetShowsOneOfIt)
{
    Start();
    // The result of the lookup is dereferenced at once, so a recipe must be found even when the
    // bank is gone. In that case the general "Charm" comes back.
    const auto sound = [] { return Engine::EventPlayer::Instance().Banks().FindRecipe("PLAY_CHARM_CAT_HAPPY")->name; };
    const auto first = NewWidget(Charms::cat_sad());
    const auto twin = NewWidget(Charms::cat_sad());
    const auto cousin = NewWidget(Charms::crow_sad());
    ASSERT_TRUE(WaitForTemplates());

    std::vector<std::string> heard;
    const Testing::Listener listener;
    // The handler writes into heard, which is declared before the listener and so is destroyed
    // after it.
    Engine::EventPlayer::Instance().EventPlayed.Add(&listener, [&](auto&, auto& recipe) { heard.push_back(recipe); });
    // With both cats cleared, the crow is the last widget that shows this family. Its greeting
    // must still find the family's own sound, and only its destruction lets the bank go.
    first->ClearCharm();
    twin->ClearCharm();
    cousin->Greet();
    StepSeconds(0.3);
    EXPECT_EQ(std::ranges::count(heard, "FacesCharm"), 1);
    Engine::DestroyNow(cousin->Owner());
    EXPECT_EQ(sound(), "Charm");
}

TEST_F(CharmsTest, AMissingTemplateFailsTheDownloadOnceAndWidgetsKeepTheirPlaceholders)
{
    Start();
    EXPECT_EQ(CharmWidget::GetCurrentAllCharmsDownloadProgress(), 1);
    int failures = 0;
    Testing::Listener listener;
    CharmWidget::OnAllCharmsDownloadFailure().Add(&listener, [&] { ++failures; });
    // The description is shared by every widget that shows this charm, so the changed concept also
    // applies to the bulk download further down.
    Charms::cat_sad()->largeConceptID = "Gone";
    const auto empty = NewWidget(Charms::cat_sad());
    ASSERT_TRUE(WaitForTemplates());
    EXPECT_TRUE(CharmWidget::HaveAnyCharmsDownloadFailed());
    // Clearing a widget after a failure must not start a new download.
    empty->SetCharm(" ");
    EXPECT_FALSE(CharmWidget::AreCharmsDownloading());

    // The server knows this concept, but it is no template.
    Charms::cat_sad()->largeConceptID = "Level_001";
    empty->SetCharm(Charms::cat_sad());
    ASSERT_TRUE(WaitForTemplates());
    EXPECT_FALSE(empty->CharmDesc());
    CharmWidget::DownloadAllCharms();
    StepSeconds(1);
    // Two widgets' downloads have failed by now as well as the bulk one, yet the event has been
    // heard once.
    EXPECT_EQ(failures, 1);
    const auto widget = NewWidget(Charms::fruit_peach());
    Step(5);
    EXPECT_EQ(widget->CharmDesc(), Charms::fruit_peach());
    // The widget knows its charm although the placeholder is still up, so a set CharmDesc() does
    // not prove that a picture is shown.
    EXPECT_TRUE(widget->Owner().FindChild("Placeholder")->IsActiveSelf());
}

/// With TESSARINE_SCREENSHOTS set, this also saves the contact sheets.
TEST_F(CharmsTest, EveryCharmShowsAPicture)
{
    // This is 19 rows of 12. With one unit to a pixel, twelve cells of 89 take 1068 of the 1080
    // across, and nineteen take 1691 of the 1920 down.
    constexpr std::size_t PER_SHEET = 228;
    // The size has to be chosen before Start() boots the game.
    options.size = {1080, 1920};
    Start();
    std::vector<const CharmDescription*> charms;
    for (const CharmSetDescription* set : CharmList::Instance()->allCharmSets->setList) {
        charms.insert(charms.end(), set->charms.begin(), set->charms.end());
    }

    for (std::size_t first = 0; first < charms.size(); first += PER_SHEET) {
        const auto sheet = Build(R"({"Canvas": {"sortingOrder": 900}, "children": {"Grid": {
            "anchor": "stretch", "Image": {"color": "#fdf0d5"}, "GridLayout": {"cellSize": [89, 89]}}}})");
        std::vector<Engine::Handle<CharmWidget>> widgets;
        // The last sheet is usually not full. With 300 charms, the second would run from 228 to
        // 299.
        for (std::size_t index = first; index < std::min(first + PER_SHEET, charms.size()); ++index) {
            widgets.push_back(NewWidget(charms[index], sheet->FindChild("Grid")));
        }
        ASSERT_TRUE(WaitForTemplates());
        Step(2);
        for (const auto& widget : widgets) {
            ASSERT_TRUE(widget->CharmDesc());
            const auto emoji = widget->Owner().FindDescendant("Picture")->Find<Engine::Label>();
            // A missing glyph is a narrow box, and a sequence that the font cannot join is two glyphs wide.
            if (emoji) {
                // A single glyph measures between 1.15 and 1.35 times the font size, so two side
                // by side would come to about 2.5. Pictures without a label skip this check.
                EXPECT_NEAR(emoji->PreferredWidth() / emoji->FontSize(), 1.25, 0.1) << widget->CharmDesc()->Key();
            }
        }
        Testing::Screenshot(fmt::format("charms{}", first / PER_SHEET + 1));
        // The sheet goes before the next one is built, or the two would lie on top of each other
        // in the next screenshot.
        Engine::DestroyNow(sheet);
    }
}

} // namespace
