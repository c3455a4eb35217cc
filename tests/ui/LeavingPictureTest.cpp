/*
 * Checks that a closing dialog is gone at once while a picture of it plays the way out, and that
 * parts are switched on and off in a similar manner. Objects are put under a shared canvas and, in
 * most tests, given time to arrive before they are sent away. The tests then look for the picture
 * under that canvas.
 */
#include "ui/dialogs/LeavingPicture.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/platform/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "support/ServicesTest.h"
#include "support/engine/Finger.h"

namespace Tessarine {
namespace {

using namespace Engine;

class LeavingTest : public Testing::ServicesTest {
protected:
    LeavingTest()
    {
        Screen::Instance().SetSize(270, 480);
        canvas = Build(R"({"Canvas": {}, "children": {"Behind": {"from": "Blocker"}}})");
    }

    Handle<SceneObject> Show(const std::string& definition)
    {
        const auto shown = Build(definition);
        shown->SetParent(canvas, Keep::Local);
        // Lets the entrance finish, since an object sent away before that leaves no picture. The
        // test of that case therefore does without this method.
        StepSeconds(0.5);
        return shown;
    }

    /// How far the colours of two pictures differ at most.
    static float Difference(const Bitmap& first, const Bitmap& second)
    {
        // The largest gap in a single channel counts, with alpha left out: gaps of 0.01, 0.3 and
        // 0.1 give 0.3. The second picture must be at least as large as the first.
        float most = 0;
        for (int y = 0; y < first.Height(); ++y) {
            for (int x = 0; x < first.Width(); ++x) {
                const Color gap = first.At(x, y) - second.At(x, y);
                most = std::max({most, std::abs(gap.r), std::abs(gap.g), std::abs(gap.b)});
            }
        }
        return most;
    }

    bool IsPictureShown() const { return static_cast<bool>(canvas->FindInChildren<LeavingPicture>()); }

    Handle<SceneObject> canvas;
};

TEST_F(LeavingTest, ADialogIsGoneAtOnceAndItsPictureLeavesWhileTimeStandsStill)
{
    const auto dialog = Show(R"({"from": "DialogFrame", "children": {
        "Panel": {"children": {"Note": {"size": [300, 300], "Mask": {"cornerRadius": 60}, "children": {
            "Text": {"from": "BodyText", "size": [500, 500], "Label": {"text": "Farewell!"}}}}}},
        "Over": {"Canvas": {"overrideSorting": true, "sortingOrder": 5}, "children": {
            "Art": {"position": [200, 200], "size": [90, 90], "Image": {"sprite": "IconBusy"}}}},
        "Sparks": {"scale": 100, "ParticleSystem": {"burst": 20, "lifetime": 9, "speed": 0.1}}}})");
    const Bitmap before = Graphics::Instance().Capture();
    Time::SetScale(0);

    LeaveInMotion(dialog);
    // Repeating the call must not add a second picture.
    LeaveInMotion(dialog);
    Step();
    EXPECT_FALSE(dialog);
    EXPECT_LT(Difference(Graphics::Instance().Capture(), before), 0.02f);
    // This is the middle of the 270 by 480 screen, where the picture must let the touch through.
    EXPECT_EQ(EventSystem::HitTop({135, 240})->Name(), "Behind");
    EXPECT_EQ(canvas->FindAllInChildren<LeavingPicture>().size(), 1u);
    // Time is still stopped, so the picture can only leave on real time.
    StepSeconds(0.3);
    EXPECT_FALSE(IsPictureShown());
}

TEST_F(LeavingTest, WhatGoesBeforeItHasComeLeavesNoPicture)
{
    const auto dialog = Build(R"({"from": "DialogFrame"})");
    dialog->SetParent(canvas, Keep::Local);
    LeaveInMotion(dialog);
    EXPECT_FALSE(IsPictureShown());
}

TEST_F(LeavingTest, WhatHasItsAnimatorSwitchedOffIsThereAlready)
{
    LeaveInMotion(Show(R"({"from": "CollectingPill"})"));
    EXPECT_TRUE(IsPictureShown());
}

TEST_F(LeavingTest, ADialogWithoutItsPanelLeavesAsWell)
{
    const auto dialog = Show(R"({"from": "DialogFrame"})");
    dialog->FindChild("Panel")->SetActive(false);
    LeaveInMotion(dialog);
    Step();
    EXPECT_TRUE(IsPictureShown());
    StepSeconds(0.3);
    EXPECT_FALSE(IsPictureShown());
}

TEST_F(LeavingTest, APartIsSwitchedInMotion)
{
    const auto part = Show(R"({"active": false, "size": [100, 100], "Image": {"sprite": "IconBusy"}})");
    // The definition names no CanvasGroup, so this is first called after SetActiveInMotion.
    const auto alpha = [&] { return part->Find<CanvasGroup>()->Alpha(); };
    SetActiveInMotion(part, true);
    EXPECT_EQ(alpha(), 0);
    StepSeconds(0.1);
    // A repeated call must not restart the fade, which would put alpha back to 0.
    SetActiveInMotion(part, true);
    EXPECT_GT(alpha(), 0.2f) << "it is on its way already";
    StepSeconds(0.3);
    EXPECT_EQ(alpha(), 1);

    // Switching off takes effect at once, and the picture does the leaving.
    SetActiveInMotion(part, false);
    EXPECT_FALSE(part->IsActiveSelf());
    EXPECT_TRUE(IsPictureShown());
}

} // namespace
} // namespace Tessarine
