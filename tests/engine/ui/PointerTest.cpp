/*
 * Drives a simulated finger, wheel and keyboard over interfaces built from JSON, and checks who
 * receives which event and in what order. The fixture notes the name of each clicked button, and a
 * listener component notes raw pointer events; many tests empty these records with std::exchange
 * between phases. Much depends on timing and distance: whether a tap counts is decided by what
 * happened shortly before it, so the steps between two taps are part of the case and cannot be
 * merged or reordered.
 */
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Finger.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using namespace Testing;

// The middle of the fixture's screen, where objects without a position of their own end up.
constexpr Vec2 MIDDLE{540, 960};

// Writes down the events that reach it, in order. It needs no hit area of its own, as events on a
// child that nobody else handles come up to it.
class Listener : public Component, public IPressHandler, public IClickHandler, public IHoverHandler {
public:
    // Registers the method under the name by which a button's onClick binding in the JSON calls
    // it.
    static void Describe(Fields<Listener>& fields) { fields.Method("Note", &Listener::Note); }

    void Note(std::string what) { heard.push_back(std::move(what)); }
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
    void OnPointerClick(const PointerEvent&) override { Note("click"); }
    void OnPointerEnter(const PointerEvent&) override { Note("enter"); }
    void OnPointerExit(const PointerEvent&) override { Note("exit"); }

    std::vector<std::string> heard;
};

/// A screen on which one pixel is one unit.
class PointerTest : public EngineTest, public Tracked {
protected:
    PointerTest() { Screen::Instance().SetSize(1080, 1920); }

    void Show(const std::string& children)
    {
        canvas = Build(R"({"Canvas": {}, "children": )" + children + "}");
        for (const Handle<Button>& button : canvas->FindAllInChildren<Button>()) {
            // Buttons are subscribed once, here; one that is added to the tree later would not
            // appear in clicks. The name is copied, so it can be noted without going back to the
            // button.
            button->Clicked.Add(this, [this, name = button->Owner().Name()] { clicks.push_back(name); });
        }
        // One frame passes before a test goes on, which also counts towards how long the objects
        // have been up.
        Step();
    }

    template <class T>
    Handle<T> Part(std::string_view name) const
    {
        // Both the object and its component must exist, as the result of the search is used
        // without a check.
        return canvas->FindDescendant(name)->Find<T>();
    }

    static std::vector<std::string> HitNames(Vec2 point)
    {
        std::vector<std::string> names;
        for (const Handle<SceneObject>& hit : EventSystem::HitAll(point)) {
            names.push_back(hit->Name());
        }
        return names;
    }

    /// A list of 400 by 400 whose content, one long button, is 1400 high.
    Handle<ScrollView> ShowList()
    {
        // The list shows 400 of 1400, so 1000 units are out of sight and one unit is 0.001 of its
        // position, where 1 is the top. The pager around it moves sideways and hides 800 of 1200.
        Show(
            R"({"Pager": {"size": [400, 400], "ScrollView": {"content": "Pages", "horizontal": true, "vertical": false},
            "children": {"Pages": {"size": [1200, 400], "children": {
                "List": {"size": [400, 400], "Mask": {}, "ScrollView": {"content": "Row"}, "children": {
                    "Row": {"anchor": "top", "pivot": [0.5, 1], "size": [400, 1400], "HitArea": {}, "Button": {}}}}}}}}})");
        return Part<ScrollView>("List");
    }

    Handle<SceneObject> canvas;
    std::vector<std::string> clicks;
};

TEST_F(PointerTest, HitsComeInTheOrderOfDrawing)
{
    Build(R"({"position": [0, 0, -10], "Camera": {}})");
    Build(
        R"({"scale": [0.01, 0.01, 0], "size": [20, 20], "Canvas": {"mode": "World", "sortingOrder": 99}, "HitArea": {}})")
        ->SetName("World");
    Show(R"({
        "Parent": {"size": [90, 90], "HitArea": {}, "children": {"Child": {"size": [50, 50], "HitArea": {}}}},
        "Ghost": {"size": [90, 90], "HitArea": {"takesHits": false}},
        "Window": {"position": [40, 0], "size": [20, 20], "Mask": {}, "children": {"Clipped": {"size": [500, 500], "HitArea": {}}}},
        "Cover": {"size": [90, 90], "CanvasGroup": {"alpha": 0}, "HitArea": {}}})");
    // The topmost comes first. An alpha of 0 does not keep Cover from being hit, and Clipped is
    // missing since its window covers 30 to 50 only. The canvas in the world comes last in spite
    // of its sorting order of 99.
    EXPECT_THAT(HitNames(MIDDLE), ElementsAre("Cover", "Child", "Parent", "World"));
    EXPECT_THAT(HitNames(MIDDLE + Vec2(40, 0)), ElementsAre("Cover", "Clipped", "Parent"));

    const auto lifted = canvas->FindDescendant("Child")->Add<Canvas>();
    // A canvas on Child, sorted above the rest, lifts it over Cover; it keeps its place in the
    // tree.
    lifted->SetOverrideSorting(true);
    lifted->SetSortingOrder(1);
    EXPECT_THAT(HitNames(MIDDLE), ElementsAre("Child", "Cover", "Parent", "World"));

    // Disabling that canvas takes Child out of the hits altogether instead of returning it to its
    // old place.
    lifted->SetEnabled(false);
    Part<CanvasGroup>("Cover")->SetTakesHits(false);
    EXPECT_THAT(HitNames(MIDDLE), ElementsAre("Parent", "World"));
}

TEST_F(PointerTest, AClickIsAPressAndAReleaseOnOneObject)
{
    Show(R"({"Pad": {"children": {"Face": {"size": [100, 100], "HitArea": {}}}}})");
    const auto pad = canvas->FindChild("Pad")->Add<Listener>();
    Tap(MIDDLE);
    // Pad has no hit area; it hears what happens to Face.
    EXPECT_THAT(std::exchange(pad->heard, {}), ElementsAre("enter", "down", "up", "click", "exit"));

    Press(MIDDLE);
    DragBy({200, 0});
    Release();
    // The finger leaves the face, 50 from the middle to its edge, before it is lifted. The release
    // is still reported to the pressed object, but makes no click.
    EXPECT_THAT(std::exchange(pad->heard, {}), ElementsAre("enter", "down", "exit", "up"));

    Press(MIDDLE);
    // Switching the event system off in mid-press must not leave the pad pressed: it hears up and
    // exit but no click, and nothing of the later tap.
    FindObject("EventSystem")->Find<EventSystem>()->SetEnabled(false);
    Release();
    Tap(MIDDLE);
    EXPECT_THAT(pad->heard, ElementsAre("enter", "down", "up", "exit"));
    EXPECT_FALSE(EventSystem::Current());
}

TEST_F(PointerTest, TheSecondClickOfADoubleClickIsNotForWhatTheFirstHasLaidBare)
{
    Show(
        R"({"Below": {"size": [300, 100], "HitArea": {}, "Button": {}}, "Above": {"size": [300, 100], "HitArea": {}, "Button": {}}})");
    const auto tapAgainAfter = [](int frames, Vec2 point) {
        Step(frames);
        Tap(point);
    };
    const auto above = Part<Button>("Above");
    // Above hides itself when clicked and so bares Below, which lies in the same place.
    above->Clicked.Add(this, [&] { above->Owner().SetActive(false); });
    Tap(MIDDLE);
    // Soon after and 20 pixels away, this counts as the second half of a double click and is
    // dropped.
    tapAgainAfter(8, MIDDLE + Vec2(0, 20));
    EXPECT_THAT(clicks, ElementsAre("Above"));
    // Just as soon, but about 100 pixels away, so it is taken as a new click.
    tapAgainAfter(8, MIDDLE + Vec2(100, 0));
    EXPECT_THAT(std::exchange(clicks, {}), ElementsAre("Above", "Below"));

    above->Owner().SetActive(true);
    tapAgainAfter(60, MIDDLE);
    // Taps that keep coming at the same quick pace must get through to Below in the end, or a fast
    // player would be locked out.
    for (int tap = 0; tap < 8; ++tap) {
        tapAgainAfter(8, MIDDLE);
    }
    EXPECT_GT(clicks.size(), 1u) << "who goes on clicking is let in";
}

TEST_F(PointerTest, ADoubleClickStaysOneWhereFramesAreLong)
{
    Show(
        R"({"Below": {"size": [300, 100], "HitArea": {}, "Button": {}}, "Above": {"size": [300, 100], "HitArea": {}, "Button": {}}})");
    const auto above = Part<Button>("Above");
    above->Clicked.Add(this, [&] { above->Owner().SetActive(false); });
    for (const double frameSeconds : {0.1, 0.2, 0.33, 1.0}) {
        above->Owner().SetActive(true);
        // Time enough for the click of the previous round to be forgotten.
        StepSeconds(2);
        World::Instance().Step(frameSeconds);
        // Both clicks are put in before the next step, as happens when a frame takes longer than a
        // double click. The second must still not reach Below, however long the frames are.
        for (int click = 0; click < 2; ++click) {
            Input::Instance().PressPointer(MIDDLE);
            Input::Instance().ReleasePointer(MIDDLE + Vec2(1, 0));
        }
        for (int frame = 0; frame < 7; ++frame) {
            World::Instance().Step(frameSeconds);
        }
        EXPECT_THAT(std::exchange(clicks, {}), ElementsAre("Above")) << frameSeconds;
    }
}

TEST_F(PointerTest, ASecondClickIsNotForAnotherMeaningOfTheSameButtonButMayMeetWhatComesWhereNothingWas)
{
    Show(R"({"Tool": {"size": [300, 100], "HitArea": {}, "Button": {}}})");
    const auto tool = Part<Button>("Tool");
    tool->Owner().SetActive(false);
    // This tap meets nothing, as the tool is hidden. The tool then appears, and a tap 8 frames
    // later does count, since there was no earlier button that it could have been meant for.
    Tap(MIDDLE);
    tool->Owner().SetActive(true);
    Step(8);
    Tap(MIDDLE);
    EXPECT_EQ(clicks.size(), 1u);

    // From here on each click that goes through changes what the button means, which bars a quick
    // second one.
    tool->Clicked.Add(this, [] { Input::Instance().NoteNewMeaning(); });
    for (int tap = 0; tap < 2; ++tap) {
        StepSeconds(0.6);
        Tap(MIDDLE);
        Step(20);
        Tap(MIDDLE);
    }
    // One click from before, and one from each of the two rounds; the second tap of a round is
    // dropped.
    EXPECT_EQ(std::exchange(clicks, {}).size(), 3u);

    StepSeconds(0.6);
    Press(MIDDLE);
    // The meaning changes between press and release, so the release must not act on the new one.
    Input::Instance().NoteNewMeaning();
    Release();
    EXPECT_THAT(clicks, IsEmpty()) << "it changed while it was held";
}

TEST_F(PointerTest, AButtonThatSpendsTakesNoPressThatMayHaveBeenMeantForAnotherThing)
{
    Show(R"({"Pay": {"size": [300, 100], "HitArea": {}, "Button": {}, "Deliberate": {}},
        "Above": {"size": [300, 100], "HitArea": {}, "Button": {}}})");
    // Hands over the clicks of this tap and clears them, so each line judges one tap. The event
    // system remembers the earlier taps, though, and the lines build on each other.
    const auto tapAfter = [this](double seconds, Vec2 point) {
        StepSeconds(seconds);
        Tap(point);
        return std::exchange(clicks, {});
    };
    const auto above = Part<Button>("Above");
    above->Clicked.Add(this, [&] { above->Owner().SetActive(false); });
    EXPECT_THAT(tapAfter(2, MIDDLE), ElementsAre("Above"));
    // Even 1.2 seconds after the tap that bared it, Pay refuses the first press. That press counts
    // as the notice: the next one, 0.4 seconds later, is accepted.
    EXPECT_THAT(tapAfter(1.2, MIDDLE + Vec2(40, 0)), IsEmpty()) << "it has laid the other bare";
    EXPECT_THAT(tapAfter(0.4, MIDDLE), ElementsAre("Pay"));
    EXPECT_THAT(tapAfter(0.1, MIDDLE), ElementsAre("Pay")) << "a repeat is meant";

    const auto pay = Part<Button>("Pay");
    pay->Owner().SetActive(false);
    tapAfter(2, MIDDLE);
    pay->Owner().SetActive(true);
    // 120 pixels from the last tap, so here it is the short time since Pay appeared that matters,
    // not the place.
    EXPECT_THAT(tapAfter(0.5, MIDDLE + Vec2(120, 0)), IsEmpty()) << "it has only just come up";
    // Pay has been up for about a second by now, but the last press at this spot met nothing. The
    // tap after it finds Pay there twice running and is accepted.
    EXPECT_THAT(tapAfter(0.5, MIDDLE), IsEmpty()) << "nothing lay there at the last press";
    EXPECT_THAT(tapAfter(0.6, MIDDLE), ElementsAre("Pay"));

    // The button reaches 50 from the middle, so 55 misses it by 5 pixels. The quick second try at
    // 45 is let through, since the first was plainly aimed at Pay.
    tapAfter(2, MIDDLE + Vec2(0, 55));
    EXPECT_THAT(tapAfter(0.1, MIDDLE + Vec2(0, 45)), ElementsAre("Pay")) << "it was only just missed";
}

TEST_F(PointerTest, AButtonThatSpendsTakesNoSwipeUntilItHasBeenUpForAWhile)
{
    // 500 by 100, so that all the drags below stay on the button and none is refused merely for
    // leaving it.
    Show(R"({"Pay": {"size": [500, 100], "HitArea": {}, "Button": {}, "Deliberate": {}}})");
    const auto drag = [this](std::vector<Vec2> way, int frames) {
        Press(MIDDLE);
        for (const Vec2 pixels : way) {
            DragBy(pixels, frames);
        }
        // Read before the release: a button that will not act must stop looking pressed while the
        // finger is still down.
        const bool isHeld = Part<Button>("Pay")->IsPressed();
        Release();
        EXPECT_EQ(isHeld, !clicks.empty()) << "the button shows whether it will act";
        return std::exchange(clicks, {});
    };
    StepSeconds(1);
    EXPECT_THAT(drag({{90, 30}}, 6), IsEmpty());
    EXPECT_THAT(drag({{90, 30}}, 1), IsEmpty()) << "with long frames";
    // It ends where it began, so the greatest distance on the way has to count and not the final
    // one.
    EXPECT_THAT(drag({{90, 0}, {-90, 0}}, 6), IsEmpty()) << "there and back";
    // A wobble of some 13 pixels one way and then about 11 the other is within what a resting
    // finger does.
    EXPECT_THAT(drag({{12, -6}, {-20, 14}}, 3), ElementsAre("Pay")) << "no finger is still";
    StepSeconds(2);
    // The same swipe that was refused before is accepted once the button has been up for longer.
    EXPECT_THAT(drag({{90, 30}}, 6), ElementsAre("Pay")) << "an unsteady hand may buy, too";
}

TEST_F(PointerTest, AScreenThatHasJustCoveredTheGameTakesNoPressMeantForTheGame)
{
    Show(R"({"Ad": {"size": [300, 100], "InputCover": {}, "HitArea": {}, "Button": {}}})");
    Step(8);
    // The cover came up a few frames ago, so this tap may have been meant for what lay there
    // before.
    Tap(MIDDLE);
    EXPECT_THAT(clicks, IsEmpty());
    StepSeconds(0.4);
    Tap(MIDDLE);
    EXPECT_THAT(clicks, ElementsAre("Ad"));
}

TEST_F(PointerTest, AButtonThatIsOffSwallowsTapsAndADisabledOnePassesThemUp)
{
    Show(
        R"({"Outer": {"Button": {}, "CanvasGroup": {}, "children": {"Inner": {"size": [100, 100], "HitArea": {}, "Button": {}}}}})");
    // With game time stopped, taps have to work all the same, as in a pause menu.
    Time::SetScale(0);
    Tap(MIDDLE);
    // Not interactable, Inner still catches the tap and nobody acts. Disabled, it no longer counts
    // as a button, and the tap goes up to Outer.
    Part<Button>("Inner")->SetInteractable(false);
    Tap(MIDDLE);
    Part<Button>("Inner")->SetEnabled(false);
    Tap(MIDDLE);
    // Switching the group off silences Outer too, so the fourth tap adds nothing to the two
    // clicks.
    Part<CanvasGroup>("Outer")->SetInteractable(false);
    Tap(MIDDLE);
    EXPECT_THAT(clicks, ElementsAre("Inner", "Outer"));
}

TEST_F(PointerTest, AButtonCallsItsBindingAndMayDestroyItself)
{
    Show(R"({"Go": {"size": [100, 100], "HitArea": {}, "Button": {"onClick": {"method": "Note", "argument": "go"}},
        "children": {"Text": {}}}})");
    const auto listener = canvas->Add<Listener>();
    const auto button = Part<Button>("Go");
    // Send addresses Text alone and does not climb to the button above it, so nobody handles the
    // event.
    EXPECT_FALSE(EventSystem::Send(canvas->FindDescendant("Text"), &IClickHandler::OnPointerClick, {}));

    // The button is destroyed inside its own click, so the code that calls the handlers has to
    // survive that.
    button->Clicked.Add(this, [&] { DestroyNow(button->Owner()); });
    Tap(MIDDLE);
    EXPECT_THAT(listener->heard, testing::Contains("go"));
    // A handle tests as false once its object is gone.
    EXPECT_FALSE(button);
}

TEST_F(PointerTest, TogglesAndSlidersAnnounceChangesFromTheFingerAndFromCode)
{
    Show(R"({"Switch": {"size": [100, 100], "HitArea": {}, "Toggle": {"shownWhenOn": "Mark"}, "children": {"Mark": {}}},
        "Bar": {"position": [0, 300], "size": [400, 50], "HitArea": {}, "Slider": {"maxValue": 8, "wholeNumbers": true}}})");
    std::vector<float> values;
    Part<Toggle>("Switch")->ValueChanged.Add(this, [&](bool on) { values.push_back(on ? 1 : 0); });
    Part<Slider>("Bar")->ValueChanged.Add(this, [&](float value) { values.push_back(value); });

    EXPECT_FALSE(canvas->FindDescendant("Mark")->IsActiveSelf());
    Tap(MIDDLE);
    EXPECT_TRUE(canvas->FindDescendant("Mark")->IsActiveSelf());
    Part<Toggle>("Switch")->SetOn(true);
    Part<Toggle>("Switch")->SetOn(false);

    Press(MIDDLE + Vec2(90, 300));
    DragBy({400, -200}, 1);
    Release();
    Part<Slider>("Bar")->SetValue(-3);
    // The tap gives 1, SetOn(true) changes nothing and is silent, SetOn(false) gives 0. The press
    // at 290 of 400 is 5.8 of 8, rounded to 6. The drag runs past the end and off the bar, yet
    // still sets 8, and -3 is raised to 0.
    EXPECT_THAT(values, ElementsAre(1, 0, 6, 8, 0));
}

TEST_F(PointerTest, AnInputFieldTakesKeysOnlyWhileItHasTheFocus)
{
    Show(
        R"({"Name": {"size": [300, 100], "HitArea": {}, "Label": {}, "InputField": {"label": ".", "characterLimit": 4}}})");
    const auto field = Part<InputField>("Name");
    const auto type = [](std::string_view text) {
        Input::Instance().Type(text);
        Step();
    };
    type("no");
    Tap(MIDDLE);
    type("caféteria");
    // The limit counts characters, not bytes: é takes two bytes in UTF-8, and a limit in bytes
    // would cut it off.
    EXPECT_EQ(Part<Label>("Name")->Text(), "café");

    Input::Instance().Strike(KeyStroke::Kind::Backspace);
    // The letters already there stay. Of "x-7" the x is no digit and the minus is not at the
    // start, so just the 7 is added.
    field->SetContent(InputField::Content::Integer);
    type("x-7");
    // A tap beside the field takes the focus away, and the 8 goes nowhere.
    Tap(Vec2(5, 5));
    type("8");
    EXPECT_EQ(field->Text(), "caf7");
    EXPECT_FALSE(field->IsFocused());
}

TEST_F(PointerTest, AListFollowsTheFingerWithoutClickingAndGlidesToRest)
{
    const auto list = ShowList();
    Time::SetScale(0);
    Press(MIDDLE);
    DragBy({0, 120}, 12);
    // 110 of the 120 units count, over the 1000 out of sight: 1 - 0.11 = 0.89.
    EXPECT_NEAR(list->VerticalPosition(), 0.89f, 0.001f);
    Release();
    StepSeconds(5);
    // The list has run on by itself by at least another 190 units, and with game time stopped, so
    // it glides in real time.
    EXPECT_LT(list->VerticalPosition(), 0.7f);
    EXPECT_EQ(list->Velocity(), Vec2(0));
    EXPECT_THAT(clicks, IsEmpty());

    Tap(MIDDLE);
    EXPECT_THAT(clicks, ElementsAre("Row"));
}

TEST_F(PointerTest, AFlickCountsThoughItFallsIntoOneFrame)
{
    const auto list = ShowList();
    Press(MIDDLE);
    DragBy({0, 120}, 1);
    // The same 0.89 as for a drag over twelve frames: how the way is split into frames makes no
    // difference.
    EXPECT_NEAR(list->VerticalPosition(), 0.89f, 0.001f);
}

TEST_F(PointerTest, AFingerThatStopsAGlidingListPressesNothingOnIt)
{
    const auto list = ShowList();
    const auto row = Part<Button>("Row")->Owner().Add<Listener>();
    Press(MIDDLE);
    DragBy({0, 120}, 4);
    Release();
    StepSeconds(0.3);
    // Forgets the events of the drag, so that the check below sees the stopping tap alone.
    row->heard.clear();
    Tap(MIDDLE);
    EXPECT_EQ(list->Velocity(), Vec2(0));
    // The press is spent on stopping the list, so the row hears neither down nor click.
    EXPECT_THAT(row->heard, ElementsAre("enter", "exit"));

    Tap(MIDDLE);
    EXPECT_THAT(clicks, ElementsAre("Row")) << "now it is meant";
}

TEST_F(PointerTest, AListMayBeFlickedAgainAtOnce)
{
    const auto list = ShowList();
    Press(MIDDLE);
    DragBy({0, 100}, 4);
    Release();
    const float before = list->VerticalPosition();
    // Begins where the first finger was lifted, while the list is still gliding, and pulls the
    // other way.
    Press(MIDDLE + Vec2(0, 100));
    DragBy({0, -90}, 4);
    // Stopping the glide must not use up this finger: it has to drag the list as well.
    EXPECT_GT(list->VerticalPosition(), before);
}

TEST_F(PointerTest, AListResistsBeyondItsEndAndSpringsBack)
{
    const auto list = ShowList();
    Press(MIDDLE);
    DragBy({0, -300});
    EXPECT_GT(list->VerticalPosition(), 1.05f);
    // At the top already, a free list would go to about 1.29; the resistance keeps it below 1.2.
    EXPECT_LT(list->VerticalPosition(), 1.2f);
    Release();
    StepSeconds(1);
    EXPECT_NEAR(list->VerticalPosition(), 1, 1e-4f);
}

TEST_F(PointerTest, ASidewaysDragOnAListMovesThePagerAroundIt)
{
    const auto list = ShowList();
    Press(MIDDLE);
    DragBy({-100, 20});
    // The pager starts at 0.5, and 100 of its 800 hidden units are an eighth, less the little that
    // starts the drag.
    EXPECT_GT(Part<ScrollView>("Pager")->HorizontalPosition(), 0.55f);
    // Exactly 1: the 20 units upwards are not passed to the list once the pager has the drag.
    EXPECT_EQ(list->VerticalPosition(), 1);
}

TEST_F(PointerTest, TheBarOfAListGoesWithTheFinger)
{
    Show(R"({"List": {"size": [400, 400], "ScrollView": {"content": "Row", "verticalScrollbar": "Bar"}, "children": {
        "Row": {"anchor": "top", "pivot": [0.5, 1], "size": [400, 1600], "HitArea": {}},
        "Bar": {"size": [40, 400], "HitArea": {}, "Scrollbar": {"thumb": "Thumb"}, "children": {"Thumb": {}}}}}})");
    // A quarter of the content is visible, so the thumb is 100 long and its middle starts 150
    // above the centre. It can travel 300, of which the first drag covers half.
    Press(MIDDLE + Vec2(0, 150));
    DragBy({0, -150});
    EXPECT_NEAR(Part<ScrollView>("List")->VerticalPosition(), 0.5f, 0.001f);
    DragBy({0, -500});
    // Far beyond the end of the bar the position stops at exactly 0.
    EXPECT_EQ(Part<ScrollView>("List")->VerticalPosition(), 0);
}

TEST_F(PointerTest, CodeAndTheWheelMoveAListAtOnce)
{
    const auto list = ShowList();
    std::vector<float> announced;
    list->ValueChanged.Add(this, [&](Vec2 position) { announced.push_back(position.y); });
    list->SetVerticalPosition(0.25f);
    // Scrolled by 0.75 of 1000, and without a step in between.
    EXPECT_FLOAT_EQ(list->Content()->AnchoredPosition().y, 750);
    Step(3);

    Input::Instance().MovePointer(MIDDLE);
    Input::Instance().TurnWheel(-20);
    Step(3);
    // Exactly one announcement for each of the two moves, although several frames pass after them.
    EXPECT_THAT(announced, ElementsAre(0.25f, 0));
}

TEST_F(PointerTest, AListWithNothingOutOfSightLeavesTheWheelToThePagerAroundIt)
{
    const auto list = ShowList();
    const auto pager = Part<ScrollView>("Pager");
    Input::Instance().MovePointer(MIDDLE);
    // At 300 the row fits into the 400 of the list, so the notch moves the pager: 0.175 of 800 is
    // 140 units. At 1400 the list takes the notch itself and the pager stays at 0.5.
    for (const auto& [height, position] : {std::pair(300.0f, 0.675f), {1400.0f, 0.5f}}) {
        list->Content()->SetSize({400, height});
        pager->SetHorizontalPosition(0.5f);
        Step();
        Input::Instance().TurnWheel(-1);
        Step();
        EXPECT_FLOAT_EQ(pager->HorizontalPosition(), position) << height;
    }
}

} // namespace
} // namespace Engine
