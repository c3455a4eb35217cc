/*
 * Types charms on the on-screen keyboard and checks what comes out: the saved tag, the event and
 * the closing callback. The keyboard opens either from a player's tag display or directly as a
 * dialog. Its categories are containers of widgets, with the recent charms first, and the tests
 * type by position in that first container. Its order changes with use, so an index means a
 * different charm once a tag has been accepted.
 */
#include "FeaturesTest.h"

#include "app/events/EventManager.h"
#include "engine/scene/Template.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmWidget.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/charms/screens/keyboard/CharmKeyboard.h"
#include "features/charms/screens/keyboard/CharmTagDisplay.h"
#include "social/SocialTrackedData.h"
#include "support/PlayerTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "ui/dialogs/DialogManager.h"

namespace Tessarine {
namespace {

using Keys = std::vector<std::string>;
using Testing::TapNamed;

class CharmKeyboardTest : public Testing::FeaturesTest {
protected:
    // The size must be chosen before the boot.
    CharmKeyboardTest()
    {
        options.size = {540, 960};
        BootToTitle();
    }

    static void Own(const Keys& keys)
    {
        for (const std::string& key : keys) {
            Inventory().Unlock(CharmList::GetCharmDescription(key));
        }
    }

    static Engine::Handle<CharmKeyboard> OpenKeyboard()
    {
        return DialogManager::Instance()->ShowDialog<CharmKeyboard>(Engine::LoadTemplate("CharmKeyboard"));
    }

    // Waits for the keyboard to open or finish scrolling before searching, so TypeRecent, which
    // calls this, also takes that time with each key.
    static std::vector<Engine::Handle<CharmCategoryContainer>> Containers()
    {
        StepSeconds(0.6);
        return Engine::Stage().FindAllInChildren<CharmCategoryContainer>();
    }

    // Empty for a category whose widgets have not been made yet.
    static Keys KeysIn(const CharmCategoryContainer& container)
    {
        Keys keys;
        for (const auto& widget : container.GetCharmWidgets()) {
            keys.push_back(widget->CharmDesc()->Name());
        }
        return keys;
    }

    static void TypeRecent(size_t index) { Testing::Tap(Containers().front()->GetCharmWidgets().at(index)->Owner()); }
};

TEST_F(CharmKeyboardTest, WritesATagAndCancellingChangesNothing)
{
    Own({"cat_happy", "fruit_banana", "animalsea_1_whale"});
    const auto tag = DialogManager::Instance()->ShowDialog<CharmTagDisplay>(Engine::LoadTemplate("CharmTag"));
    tag->SetPlayerID({}, true);
    const Testing::Heard<Events::PlayerUsedCharms> used(App::EventManager());

    TapNamed("Prompt");
    // Unused charms do not stand in the order of Own: here they are whale, cat, banana. Index 2
    // types the banana, 0 the whale and 1 the cat, which backspace removes again.
    TypeRecent(2);
    TapNamed("SpaceKey");
    TypeRecent(0);
    TypeRecent(1);
    TapNamed("BackspaceKey");
    StepSeconds(0.3);
    Testing::Screenshot("CharmKeyboard_Few");
    TapNamed("AcceptKey");
    const Keys written = {"fruit_banana", " ", "animalsea_1_whale"};
    EXPECT_EQ(SocialTrackedData::Instance().GetCharmTag({}), written);
    // The space has a widget too, making three.
    EXPECT_EQ(tag->Owner().FindAllInChildren<CharmWidget>().size(), 3u);
    ASSERT_EQ(used.size(), 1u);
    EXPECT_EQ(used[0].charms, written);

    TapNamed("Pencil");
    // Used charms move to the front in the order of the tag. The cat was deleted before accepting,
    // so it does not count as used and comes last.
    EXPECT_EQ(KeysIn(*Containers().front()), (Keys{"fruit_banana", "animalsea_1_whale", "cat_happy"}));
    TypeRecent(2);
    // Going back drops the cat just typed: neither the tag nor the two recently used charms may
    // change.
    Testing::PressBack();
    Step(2);
    EXPECT_FALSE(Engine::Stage().FindInChildren<CharmKeyboard>());
    EXPECT_EQ(SocialTrackedData::Instance().GetCharmTag({}), written);
    EXPECT_EQ(Profile().GetRecentlyUsedCharms().size(), 2u);
}

TEST_F(CharmKeyboardTest, MakesACategoryOnlyWhenItComesNear)
{
    for (const CharmDescription* charm : CharmList::Instance()->AllItems) {
        Inventory().Unlock(charm);
    }
    OpenKeyboard();
    const auto containers = Containers();
    ASSERT_EQ(containers.size(), 11u);
    // Every charm is owned, yet the recent ones stop at twelve.
    EXPECT_EQ(KeysIn(*containers[0]).size(), 12u);
    // The container exists from the start, but its widgets are made only when it comes near. The
    // tap on its category below scrolls there and fills it.
    EXPECT_TRUE(KeysIn(*containers[5]).empty());

    TypeRecent(0);
    TapNamed("CategoryBar/FoodCharms");
    StepSeconds(0.6);
    Testing::Screenshot("CharmKeyboard_All");
    EXPECT_FALSE(KeysIn(*containers[5]).empty());
    EXPECT_TRUE(Engine::FindObject("CategoryBar/FoodCharms/Highlight"));
    EXPECT_FALSE(Engine::FindObject("CategoryBar/RecentCharms/Highlight"));
}

TEST_F(CharmKeyboardTest, ALimitOfOneTakesTheFirstCharmOnly)
{
    Own({"cat_happy", "fruit_banana"});
    const auto keyboard = OpenKeyboard();
    Keys answer;
    // Set on the open keyboard before anything is typed. The second charm is then ignored and does
    // not replace the first, so the answer is the banana at index 1.
    keyboard->SetInputLimit(1);
    keyboard->SetKeyboardClosedCallback([&answer](const Keys& keys) { answer = keys; });

    TypeRecent(1);
    TypeRecent(0);
    Testing::Screenshot("CharmKeyboard_Single");
    TapNamed("AcceptKey");
    EXPECT_EQ(answer, Keys{"fruit_banana"});
}

} // namespace
} // namespace Tessarine
