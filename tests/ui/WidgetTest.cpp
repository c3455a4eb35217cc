/*
 * Builds small widget trees from JSON, steps the world by frames or seconds, and checks what the
 * widgets then show or announce. Most interaction goes through simulated touches, while callbacks
 * and events add to one shared counter. Many waits are placed just before and just after a
 * deadline, so the lengths of the steps are part of what is checked.
 */
#include "app/App.h"
#include "app/IHeartbeatProvider.h"
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "support/ServicesTest.h"
#include "support/engine/Finger.h"
#include "ui/widgets/Checkmark.h"
#include "ui/widgets/CollectionCell.h"
#include "ui/widgets/SceneHelpers.h"
#include "ui/widgets/TabSparkle.h"
#include "ui/widgets/Tabs.h"
#include "ui/widgets/TimerDisplay.h"
#include "ui/widgets/UIUtils.h"
#include "ui/widgets/input/LongPressDetector.h"
#include "ui/widgets/input/PointerRelays.h"
#include "ui/widgets/motion/FadeCanvasGroup.h"
#include "ui/widgets/motion/Interpolate.h"
#include "ui/widgets/motion/UITween.h"
#include "ui/widgets/motion/VerticalSlider.h"

namespace Tessarine {
namespace {

using namespace Engine;
using namespace Testing;
using testing::ElementsAre;

// GoogleTest constructs a new fixture for each test, so the counter starts at zero each time.
// Count hands the fixture itself to the event as the listener.
class WidgetTest : public ServicesTest, public Tracked {
protected:
    static Handle<SceneObject> Show(const std::string& definition)
    {
        // The definition is pasted in as the value of "It", so it has to be one complete JSON
        // object. The single step lets the widget go through its first frame before a test touches
        // it.
        const auto canvas = Build(R"({"Canvas": {}, "children": {"It": )" + definition + "}}");
        Step();
        return canvas->Child(0);
    }

    static Handle<TabContainer> ShowTabs()
    {
        // The tabs stand 300 apart so that a tap on one does not land on another. The same three
        // objects serve as buttons and as items.
        return Show(R"({"TabContainer": {"buttons": ["A", "B", "C"], "tabItems": ["A", "B", "C"]}, "children": {
            "A": {"from": "Tab", "position": [-300, 0]}, "B": {"from": "Tab"}, "C": {"from": "Tab", "position": [300, 0]}}})")
            ->Find<TabContainer>();
    }

    template <class... Args>
    void Count(Event<Args...>& event)
    {
        // The arguments of the event are dropped. Several events may share the counter, in which
        // case a test sees only their sum.
        event.Add(this, [this](Args...) { ++raised; });
    }

    int raised = 0;
};

TEST_F(WidgetTest, InterpolationEasesInRealTimeAndEndsExactly)
{
    Time::SetScale(0);
    std::vector<float> values;
    const auto host = CreateObject("Host")->Add<Replay>();
    host->StartRoutine(Interpolate::RealTime(0.0f, 10.0f, 1, [&](float value) { values.push_back(value); }));
    for (int frame = 0; frame < 6; ++frame) {
        // With smooth easing, 3t² - 2t³, a quarter of the time gives 0.15625 of the way, hence
        // 1.5625 of 10. Five values cover the second, and the surplus frame must add none.
        World::Instance().Step(0.25f);
    }
    // A duration of zero delivers the end value at once: no step follows before the check, and the
    // start value 0 is not reported again.
    host->StartRoutine(Interpolate::RealTime(0.0f, 7.0f, 0, [&](float value) { values.push_back(value); }));
    EXPECT_THAT(values, ElementsAre(0, 1.5625f, 5, 8.4375f, 10, 7));
}

TEST_F(WidgetTest, ATweenPausesWithItsComponentAndRestartsOnce)
{
    const auto object =
        Build(R"({"position": [0, 50], "UITween": {"tweenType": "MoveLocalY", "start": 2, "stop": 4, "time": 1}})");
    const auto tween = object->Find<UI::UITween>();
    // Half of the way from 2 to 4 is 3, and the second spent disabled must not move it. The later
    // 0.6 seconds outlast the remaining half, so the end is reached exactly.
    StepSeconds(0.5);
    tween->SetEnabled(false);
    StepSeconds(1);
    EXPECT_NEAR(object->LocalPosition().y, 3, 0.05f);
    tween->SetEnabled(true);
    StepSeconds(0.6);
    EXPECT_EQ(object->LocalPosition().y, 4);
    EXPECT_FALSE(tween->activeTween.IsRunning());

    // One removal has to be enough after two restarts, which holds only if the second restart
    // replaces the tween of the first.
    tween->Restart();
    tween->Restart();
    tween->RemoveTween();
    EXPECT_FALSE(Tween::IsTweening(object));
}

TEST_F(WidgetTest, ATweenReadsItsCurveFromTheOffsetAndTurnsToItsStartAtOnce)
{
    // The curve is the straight line y = x up to 2, so the position equals the time read from it:
    // 0.25 offset plus 0.5 elapsed gives 0.75.
    const auto shifted = Build(R"({"UITween": {"tweenType": "MoveLocalX", "stop": 1, "time": 1, "timeOffset": 0.25,
        "useCustomAnimationCurve": true, "animationCurve": [[0, 0], [2, 2]]}})");
    // The delay of 5 seconds is far from over when the angle is checked, so the 30 degrees come
    // from the start value being applied early.
    const auto delayed =
        Build(R"({"UITween": {"tweenType": "Rotate", "startFromCurrent": false, "startVector": [0, 0, 30],
        "time": 1, "delay": 5}})");
    StepSeconds(0.5);
    EXPECT_NEAR(shifted->LocalPosition().x, 0.75f, 0.03f);
    EXPECT_NEAR(delayed->LocalEuler().z, 30, 0.01f);
}

TEST_F(WidgetTest, AFadeStartsFromThePresentAlphaAndNeedsAGroupToCallBack)
{
    const auto fade =
        Build(R"({"CanvasGroup": {"alpha": 0.2}, "FadeCanvasGroup": {"canvasGroup": "."}})")->Find<FadeCanvasGroup>();
    fade->FadeTo(0.6f, [this] { ++raised; });
    // This one has no canvas group, so its callback must stay silent. That is why the final count
    // is 1 and not 2.
    Build(R"({"FadeCanvasGroup": {}})")->Find<FadeCanvasGroup>()->FadeIn([this] { ++raised; });
    StepSeconds(0.5);
    // 0.5 is three quarters of the way from 0.2 to 0.6. At the same progress a fade from zero
    // would stand at 0.45, outside the tolerance.
    EXPECT_NEAR(fade->canvasGroup->Alpha(), 0.5f, 0.01f);
    StepSeconds(1);
    EXPECT_EQ(raised, 1);
}

TEST_F(WidgetTest, ASlideTakesTheTimeOfTheDistanceLeft)
{
    const auto slider =
        Show(R"({"VerticalSlider": {"slideInTime": 1, "stopPercentage": 0.5, "transformToSlide": "."}})")
            ->Find<VerticalSlider>();
    // 0.9 lies beyond the stop percentage and is held at 0.5.
    slider->UpdateAnchors(0.9f);
    EXPECT_EQ(slider->Owner().AnchorMax(), Vec2(0.5f, 0.5f));
    // From 0.25 to the stop at 0.5 is half of the full distance, so the slide takes 0.5 of its 1
    // second: unfinished after 0.45, finished after 0.55.
    slider->UpdateAnchors(0.25f);
    slider->SlideIn([this] { ++raised; });
    StepSeconds(0.45);
    EXPECT_EQ(raised, 0);
    StepSeconds(0.1);
    EXPECT_EQ(raised, 1);

    // With true as the second argument the slide is over within three frames, and the callback is
    // still made.
    slider->SlideOut([this] { ++raised; }, true);
    Step(3);
    EXPECT_EQ(slider->GetPercentage(), 0);
    EXPECT_EQ(raised, 2);
}

TEST_F(WidgetTest, AGlidingPlaceFollowsItsLayoutWithoutAJump)
{
    const auto column = Show(R"({"size": [100, 400], "ColumnLayout": {"alignment": "Top"}, "children": {
        "First": {"size": [100, 100]}, "Second": {"size": [100, 100], "GlidingPlace": {"seconds": 0.25}}}})");
    // The lambda keeps the handle of the second child itself, because its index changes once the
    // first child is destroyed.
    const auto height = [second = column->Child(1)] { return second->AnchoredPosition().y; };
    // The first child fills 0 to -100 from the top, so the middle of the second lies at -150.
    // Without the first it belongs at -50.
    EXPECT_EQ(height(), -150) << "it comes where it belongs";

    Destroy(column->Child(0));
    float last = height();
    for (int frame = 0; frame < 18; ++frame) {
        Step();
        // Less than 15 a frame means that the way of 100 takes at least seven frames, so a jump to
        // the new place fails here.
        EXPECT_LT(std::abs(height() - last), 15);
        last = height();
    }
    EXPECT_EQ(height(), -50);
}

TEST_F(WidgetTest, TabsAnnounceOnlyAClickThatChangesTheSelection)
{
    const auto tabs = ShowTabs();
    Count(tabs->tabClicked);
    // The first tab is already selected, so tapping it changes nothing and must raise nothing.
    Tap(tabs->tabItems[0]->Owner());
    EXPECT_EQ(raised, 0);
    Tap(tabs->tabItems[2]->Owner());
    EXPECT_EQ(raised, 1);
    EXPECT_FALSE(tabs->tabItems[0]->SelectedButtonState->IsActiveSelf());
    EXPECT_TRUE(tabs->tabItems[2]->SelectedButtonState->IsActiveSelf());
    EXPECT_EQ(tabs->GetSelectedTab()->SiblingIndex(), 2);
}

TEST_F(WidgetTest, RemovingATabKeepsTheSelectionOnItsTab)
{
    const auto tabs = ShowTabs();
    tabs->Select(2);
    // C moves from index 2 to index 1, and the selection has to follow the tab instead of the
    // number. The removed tab is switched off but stays in the tree.
    tabs->RemoveItem(tabs->tabItems[0]);
    EXPECT_EQ(tabs->GetSelectedTab()->Name(), "C");
    EXPECT_FALSE(tabs->Owner().FindChild("A")->IsActiveSelf());
    // Index 1 is now C, the selected and last tab. The selection falls back to B, and after B is
    // removed the handle is empty.
    tabs->RemoveItem(tabs->tabItems[1]);
    EXPECT_EQ(tabs->GetSelectedTab()->Name(), "B");
    tabs->RemoveItem(tabs->tabItems[0]);
    EXPECT_FALSE(tabs->GetSelectedTab());
}

TEST_F(WidgetTest, TabsWithoutAButtonEachAreRefused)
{
    // Has to be announced before Show, since the container reports the mismatch while it is being
    // set up.
    ExpectError("TabContainer buttons, transform, items mismatch.");
    const auto tabs = Show(R"({"TabContainer": {"tabItems": ["A"]}, "children": {"A": {"from": "Tab"}}})");
    EXPECT_FALSE(tabs->Find<TabContainer>()->GetSelectedTab());
}

TEST_F(WidgetTest, ASparkleOutlastsItsEndUnlessItBeginsAgain)
{
    const auto tab = Show(R"({"children": {"Open": {}, "Back": {}}, "TabSparkle": {"sparklePrefab": "@TabSparkleTrail",
        "sparklePositionOpen": "Open", "sparklePositionBack": "Back", "sparkleLifetimeSeconds": 1}})");
    const auto sparkler = tab->Find<Ui::TabSparkle>();
    sparkler->Begin(true);
    const auto sparkle = tab->FindChild("Open")->Child(0);
    // The new Begin comes before the lifetime of 1 second is over and must cancel the pending end.
    // The same sparkle object is moved to the other place, still active after 2 seconds.
    sparkler->End();
    sparkler->Begin(false);
    StepSeconds(2);
    EXPECT_TRUE(sparkle->IsActiveSelf());
    EXPECT_EQ(sparkle->Parent()->Name(), "Back");
    sparkler->End();
    StepSeconds(1.1);
    EXPECT_FALSE(sparkle->IsActiveSelf());
}

TEST_F(WidgetTest, ALongPressFiresOnceForEachRest)
{
    const auto pad = Show(R"({"size": [400, 400], "LongPressDetector": {}})");
    Count(pad->Find<Ui::LongPressDetector>()->OnLongPress);
    Press(ScreenCenterOf(*pad));
    StepSeconds(0.45);
    EXPECT_EQ(raised, 0);
    StepSeconds(2);
    EXPECT_EQ(raised, 1);
    // A small move arms the detector again, so the rest that follows counts as a second press. The
    // move of 200 further down must not do so, however long the finger then rests.
    DragBy({3, 0}, 1);
    StepSeconds(0.6);
    EXPECT_EQ(raised, 2);
    DragBy({200, 0}, 1);
    StepSeconds(1);
    EXPECT_EQ(raised, 2);
}

TEST_F(WidgetTest, AHitboxWidensItsButtonAndRelaysPassEventsOn)
{
    const auto button =
        Show(R"({"size": [400, 400], "Button": {"onClick": "OnClick"}, "UIButtonDelegate": {}, "DragNotifier": {},
        "children": {"Hitbox": {"anchor": "stretch", "UIButtonHitbox": {}}}})");
    Count(button->Find<UIButtonDelegate>()->OnClickCallback);
    Count(button->Find<DragNotifier>()->endDrag);
    // The button reaches 200 from its middle and the hitbox somewhat further: 240 misses it, while
    // the press at 220 still lands.
    Tap(LocalToScreen(*button, {240, 0}));
    EXPECT_EQ(raised, 0);
    Press(LocalToScreen(*button, {220, 0}));
    DragBy({-50, 0});
    Release();
    // Both events feed one counter, so 2 stands for one click and one end of drag out of the same
    // gesture.
    EXPECT_EQ(raised, 2);
}

TEST_F(WidgetTest, ACheckmarkStartsClearAndFlipsWithEachTap)
{
    const auto box = Show(R"({"from": "CheckmarkBox"})")->Find<Checkmark>();
    Count(box->OnChanged);
    Tap(box->Owner());
    EXPECT_TRUE(box->markButton->Owner().IsActiveSelf());
    // The box is already checked after the first tap, so this call must not announce a change. The
    // final count of 2 comes from the taps alone.
    box->SetIsChecked(true);
    Tap(box->Owner());
    EXPECT_FALSE(box->IsChecked());
    EXPECT_EQ(raised, 2);
}

TEST_F(WidgetTest, ACountdownShowsDaysUntilTheLastOne)
{
    struct Countdown : ICountdownProvider {
        TimeSpan GetTimeRemaining() const override { return TimeSpan::FromSeconds(seconds); }
        bool ShouldOverrideDisplayToUseHours() const override { return asHours; }

        double seconds = 0;
        bool asHours = false;
    } countdown;
    const auto display = Show(R"({"from": "CountdownPill"})")->Find<UI::TimerDisplay>();
    // The display is given the address of a local object, which has to live for as long as
    // heartbeats are raised.
    display->timerSource = &countdown;

    // 6330 seconds are 1 hour, 45 minutes and 30 seconds, and a negative rest shows as zero. From
    // a day on, whole days are shown, rounded down: 51 hours are 2 days. The override keeps 29
    // hours as hours.
    const std::tuple<double, bool, std::string> cases[] = {{6330, false, "01:45:30"},
                                                           {-5, false, "00:00:00"},
                                                           {29 * 3600, true, "29:00:00"},
                                                           {29 * 3600, false, "1 day left"},
                                                           {51 * 3600, false, "2 days left"}};
    for (const auto& [seconds, asHours, text] : cases) {
        countdown.seconds = seconds;
        countdown.asHours = asHours;
        // The text is refreshed by the heartbeat, so no world step is needed between the cases.
        App::Heartbeat().OnHeartbeatPerSecond();
        EXPECT_EQ(display->timerText->Text(), text);
    }
}

TEST_F(WidgetTest, SceneHelpersActAtTheirMoments)
{
    const auto root = Build(R"({"DelayActivate": {"gameObjects": ["Late"]}, "children": {
        "Late": {"active": false}, "Note": {"EditorOnlyObject": {}}, "Puff": {"SelfDestruct": {}},
        "Maker": {"position": [3, 4], "InstantiateOnAwake": {"templateToInstantiate": "@ItemCell"}},
        "Clock": {"Animator": {}, "AnimatorIgnoreTimeScale": {}}}})");
    // Checked before any step, because the copy has to exist as soon as its maker awakes, and at
    // the maker's position.
    EXPECT_EQ(root->FindChild("Maker")->FindInChildren<CollectionCell>()->Owner().Position(), Vec3(3, 4, 0));
    Step();
    EXPECT_FALSE(root->FindChild("Note"));
    // The late object stays off through the first frame and comes on in the second, so the two
    // steps must not be merged.
    EXPECT_FALSE(root->FindChild("Late")->IsActiveSelf());
    Step();
    EXPECT_TRUE(root->FindChild("Late")->IsActiveSelf());
    StepSeconds(1.9);
    EXPECT_TRUE(root->FindChild("Puff"));
    StepSeconds(0.2);
    EXPECT_FALSE(root->FindChild("Puff"));

    // The animator's speed is the reciprocal of the scale: 1 / 0.5 is 2. Zero has no reciprocal,
    // so the last speed stays, which is why 0.5 has to come first.
    for (const float scale : {0.5f, 0.0f}) {
        Time::SetScale(scale);
        Step(2);
        EXPECT_EQ(root->FindInChildren<Animator>()->Speed(), 2);
    }
}

TEST_F(WidgetTest, CopiesOfAnAnimationStartApartAndItsEndDestroysThem)
{
    const auto first = Build(R"({"DestroyAnimationEventHandler": {},
        "AnimationRandomOffset": {"animator": ".", "startAnimName": "Fade", "maxOffset": 0.8},
        "Animator": {"graph": {"states": {"Rest": {}, "Fade": {"events": [[1, "DestroyAnimation"]]}}}}})");
    // The copy is made before the first step, so both animations begin in the same frame and only
    // the random offset can set them apart.
    const auto second = Instantiate(first);
    Step();
    const auto progress = [](Handle<SceneObject> object) {
        return object->Find<Animator>()->CurrentState().normalizedTime;
    };
    EXPECT_NE(progress(first), progress(second));
    // An offset shortens the way to the event at 1, so this wait is enough for both whatever
    // offsets they drew. Handles of destroyed objects test as false.
    StepSeconds(1);
    EXPECT_FALSE(first || second);
}

TEST_F(WidgetTest, ACellInAListShowsItsQuantityAndTheListNoScrollbar)
{
    const auto list = Show(
        R"({"from": "ScrollList", "ScrollRectOptions": {}, "children": {"Viewport/Content/Cell": {"from": "ItemCell"}}})");
    const auto cell = list->FindInChildren<CollectionCell>();
    // A null sprite is accepted, and the quantity is written without a thousands separator.
    cell->SetSpriteAndQuantity(nullptr, 1200);
    EXPECT_EQ(cell->QuantityLabel->Text(), "1200");
    EXPECT_EQ(cell->Icon->GetSprite(), nullptr);
    EXPECT_FALSE(list->FindChild("Scrollbar")->IsActiveSelf());
}

TEST_F(WidgetTest, SpritesOfATreeMoveToALayerWithOrWithoutTheirOrder)
{
    const auto root = Build(R"({"children": {"Hidden": {"active": false, "SpriteRenderer": {"sortingOrder": 3}}}})");
    const auto sprite = root->Child(0)->Find<SpriteRenderer>();
    UIUtils::SetSpriteRenderLayerOnChildren(*root, "UI", -1, false);
    UIUtils::SetSpriteRenderLayerOnChildren(*root, "", 9, false);
    UIUtils::SetSpriteRenderLayerOnChildren(*root, "UI", 10, true);
    EXPECT_EQ(sprite->SortingLayerName(), "UI");
    // 13 is 10 plus the sprite's own 3, so the two calls with false must have left the order
    // alone. The sprite's inactive object is reached as well.
    EXPECT_EQ(sprite->SortingOrder(), 13);
}

} // namespace
} // namespace Tessarine
