/*
 * Drives the DialogFrame template and the Showcase scene with simulated taps and stepped time,
 * then checks what is hit, clicked, active and drawn. A small component declared here takes the
 * dialog's callbacks by name: the tap starts an animation, and the end of that animation hides the
 * frame. The showcase test reads a pixel of the captured picture and then taps one button on each
 * of three paths.
 */
#include "engine/animation/Animator.h"
#include "engine/io/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "support/ServicesTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"

namespace Tessarine {
namespace {

using namespace Engine;
using LookTest = Testing::ServicesTest;

class ClosingDialog : public Component {
public:
    static void Describe(Fields<ClosingDialog>& fields)
    {
        // Nothing here calls these two methods directly. They are reached through the registered
        // strings, which therefore have to match the names used by the template and its animation.
        fields.Method("OnCloseClick", &ClosingDialog::OnCloseClick);
        fields.Method("OnOutroComplete", &ClosingDialog::OnOutroComplete);
    }

    void OnCloseClick()
    {
        // Counts before the animation starts, so a second tap that came through during the outro
        // would show as 2.
        ++clicks;
        Owner().Find<Animator>()->Play("Outro");
    }

    void OnOutroComplete() { Owner().SetActive(false); }

    int clicks = 0;
};

TEST_F(LookTest, TheDialogFrameBlocksWhatIsBehindItAndClosesOnceWhileTimeStandsStill)
{
    const auto canvas = Build(R"({"Canvas": {}, "children": {"Behind": {"from": "Blocker"}}})");
    const auto frame = Instantiate(LoadTemplate("DialogFrame"), canvas);
    const auto dialog = frame->Add<ClosingDialog>();
    // At scale zero only unscaled time advances, so the outro can end within the 0.3 seconds below
    // only if it ignores the scale.
    Time::SetScale(0);
    StepSeconds(0.5);
    EXPECT_EQ(EventSystem::HitTop({2, 2})->Name(), "Backdrop");

    Testing::Tap(*frame->FindDescendant("CloseButton"));
    Testing::Tap(*frame->FindDescendant("CloseButton"));
    EXPECT_TRUE(frame->IsActiveSelf());
    StepSeconds(0.3);
    EXPECT_FALSE(frame->IsActiveSelf());
    EXPECT_EQ(dialog->clicks, 1);
}

TEST_F(LookTest, TheShowcaseDrawsAndItsButtonsCanBeTappedOnEveryKindOfCanvas)
{
    Screen::Instance().SetSize(810, 1440);
    World::Instance().LoadScene("Showcase");
    Step();
    const auto view = std::make_shared<RenderTexture>(176, 188);
    const auto camera = Stage().FindChild("TextureCamera");
    camera->Find<Camera>()->SetTargetTexture(view);
    camera->SetActive(true);
    FindObject("Rendered/View")->Find<RawImage>()->SetTexture(view);
    StepSeconds(1);

    const Bitmap picture = Graphics::Instance().Capture();
    Testing::Screenshot("look");
    const Vec2 amberAt = LocalToScreen(*FindObject("Play"), {-170, 0});
    // Screen y grows upwards while bitmap rows count from the top: in a picture 1440 high, y 400
    // is read from row 1040.
    const Color amber = picture.At(static_cast<int>(amberAt.x), picture.Height() - static_cast<int>(amberAt.y));
    EXPECT_GT(amber.r, 0.9f);
    EXPECT_LT(amber.b, 0.4f);

    for (const char* path : {"WorldCanvas/Button", "Top/Settings", "Content/Play"}) {
        const auto button = FindObject(path)->Find<Button>();
        int clicks = 0;
        // The handler refers to a counter local to this pass, so the tap has to come before the
        // pass ends.
        button->Clicked.Add(button.Get(), [&] { ++clicks; });
        Testing::Tap(button->Owner());
        EXPECT_EQ(clicks, 1) << path;
    }
}

} // namespace
} // namespace Tessarine
