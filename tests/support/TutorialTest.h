/*
 * Plays through tutorials by reading what the current dialog element asks for and doing it with
 * the pointer. FollowTutorial alternates WaitForBubble, which steps until a new bubble can be
 * answered, with Obey, which picks the gesture from the element's trigger. The two share
 * answeredBubble, so that a bubble is not answered twice. ExpectNothingLeft then checks that no
 * bubble, highlight or special touch mode remains.
 */
#pragma once

#include "app/App.h"
#include "board/view/ViewBoard.h"
#include "board/view/ViewCell.h"
#include "content/levels/CampaignList.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "level/input/BoardTouchControl.h"
#include "map/MapUIController.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "shell/loading/LoadingScreen.h"
#include "support/LevelTest.h"
#include "support/engine/Finger.h"
#include "support/engine/Screenshot.h"
#include "tutorial/CellHighlightController.h"
#include "tutorial/DialogBubble.h"
#include "tutorial/DialogSequences.h"
#include "tutorial/FUEArrow.h"
#include "tutorial/FUEHelper.h"

namespace Tessarine {

/// The running game, and a pupil who does with the pointer whatever the tutorial shows.
class TutorialTest : public Testing::LevelTest {
protected:
    TutorialTest() { options.size = {540, 960}; }

    // Null when no sequence runs, which the waiting methods take as the end of the tutorial.
    static DialogSequence* Running() { return FUEHelper::Instance()->CurrentSequence(); }

    static CampaignList& Saga() { return *Metagame().MainCampaign(); }
    static void WaitForTutorial() { ASSERT_TRUE(WaitUntil(Running)); }

    static void PlayFromTitle()
    {
        StepSeconds(4);
        Testing::TapNamed("PlayButton");
        WaitForScene("GameScene");
        WaitForTutorial();
    }

    static void WaitForMap()
    {
        WaitForScene("IslandMapMain");
        // Map taps and HUD buttons are disabled separately, so both are waited for.
        EXPECT_TRUE(WaitUntil([] {
            const auto controls = Map::MapUIController::Instance();
            return controls && !controls->MapTapInputDisabled() && !controls->HudInputDisabled();
        }));
        StepSeconds(2);
    }

    static Engine::Vec2 PointOf(glm::ivec2 cell)
    {
        return Engine::Camera::Main()->WorldToScreen(View::ViewCell::XYToTransition(cell.x, cell.y));
    }

    static void Drag(glm::ivec2 from, glm::ivec2 to)
    {
        Testing::Press(PointOf(from));
        Testing::DragBy(PointOf(to) - PointOf(from));
        Testing::Release();
    }

    /// Steps until a bubble has settled. False once there is no tutorial.
    static bool WaitForBubble()
    {
        const auto isSpeaking = [] {
            if (LoadingScreen::IsShowing()) {
                return false;
            }
            const DialogElement* element = Running()->GetCurrentElement();
            const auto bubble = Running()->CurrentDialog();
            // The bubble just answered may still be on show, so it does not count as new. A board
            // must be at rest unless a finger is down, as it is between CloudPickedUp and
            // CloudDropped.
            return element && !element->DontShowDialog && bubble && bubble != answeredBubble &&
                   (!View::ViewBoard::Instance() || Board().IsAtRest() || Engine::Input::Instance().TouchCount() > 0);
        };
        // The null test comes first because isSpeaking uses the sequence without checking it.
        // After 30 seconds without a bubble the expectation fails.
        EXPECT_TRUE(StepUntil([&] { return !Running() || isSpeaking(); }, 30));
        // Adds the element's own delay to 1.1 seconds, so a waitToShow of 0.5 gives 1.6. After a
        // timeout there may be no element to ask, which is why a failure skips the lookup.
        StepSeconds(1.1 + (Running() && !HasFailure() ? Running()->GetCurrentElement()->waitToShow : 0));
        // Asked again, since the tutorial can end during the steps above.
        return Running() && !HasFailure();
    }

    static void Obey()
    {
        const DialogElement& element = *Running()->GetCurrentElement();
        // Remembered before the gesture, because the gesture may already bring up the next bubble.
        answeredBubble = Running()->CurrentDialog();
        if (!element.ArrowTargetNameIfNotCell.empty()) {
            EXPECT_TRUE(Engine::FindObject(element.ArrowTargetNameIfNotCell));
        }
        if (const auto arrow = answeredBubble->Owner().FindInChildren<FUEArrow>()) {
            EXPECT_TRUE(Engine::ContainsScreenPoint(answeredBubble->Owner(), Engine::ScreenCenterOf(arrow->Owner())));
        }
        switch (element.triggerToAdvance) {
        case AdvancementTrigger::Match:
            // The first two whitelisted cells are the swap to make; at() throws if there are
            // fewer.
            Drag(element.WhitelistCells.at(0), element.WhitelistCells.at(1));
            break;
        case AdvancementTrigger::ActiveBoostUsed:
            Testing::Tap(PointOf(element.ArrowCellTarget));
            break;
        case AdvancementTrigger::CloudPickedUp:
            // The finger stays down on purpose: the CloudDropped step drags on from here and
            // releases it.
            Testing::Press(PointOf(element.ArrowCellTarget));
            break;
        case AdvancementTrigger::CloudDropped:
            // Only the difference between the two points matters, and both lie in row 0, so the
            // drag runs along the columns. A parameter of "3" gives column 4 less column 2, two
            // columns onward; "1" gives no movement.
            Testing::DragBy(PointOf({std::stoi(element.triggerParams.at(0)) + 1, 0}) - PointOf({2, 0}));
            StepSeconds(0.5);
            Testing::Release();
            break;
        case AdvancementTrigger::BoostTapped:
        case AdvancementTrigger::ConstellationsClosed:
        case AdvancementTrigger::CraftingClosed:
        case AdvancementTrigger::ExternallyControlled:
        case AdvancementTrigger::WhitelistedButtonPress:
        case AdvancementTrigger::MapNodeClicked:
            TapTarget(element);
            break;
        default:
            // Triggers not listed above are answered by a tap on one fixed cell.
            Testing::Tap(PointOf({4, 6}));
        }
    }

    /// Answers bubbles until the tutorial is over, or that many have been answered.
    static void FollowTutorial(int bubbles = 20)
    {
        // The count is tested before the wait, so a limit of 1 returns right after the first
        // answer and leaves the next bubble untouched.
        for (int answered = 0; answered < bubbles && WaitForBubble(); ++answered) {
            // The string ID labels both failures and the screenshot. It is read before Obey, which
            // may end the sequence.
            SCOPED_TRACE(Running()->GetCurrentStringID());
            Testing::Screenshot(Running()->GetCurrentStringID());
            Obey();
        }
    }

    static void ExpectNothingLeft()
    {
        EXPECT_FALSE(FUEHelper::Instance()->InFUEMode());
        EXPECT_FALSE(DialogBubble::Any());
        EXPECT_FALSE(CellHighlightController::Instance()->IsShowingHighlights());
        // Touch control exists only where there is a board, so its mode is checked only if it is
        // found.
        if (const auto touch = BoardTouchControl::Instance()) {
            EXPECT_EQ(touch->CurrentMode(), BoardTouchControl::Mode::Swap);
        }
    }

private:
    static void TapTarget(const DialogElement& element)
    {
        const std::string& pointedAt = element.ArrowTargetNameIfNotCell;
        // The arrow's target wins; without one, the first whitelisted object is tapped.
        const auto target = Engine::FindObject(pointedAt.empty() ? element.WhitelistObjectNames.at(0) : pointedAt);
        // A map node stands in the world, so its position goes through the camera, while other
        // targets are handed to Tap as objects.
        if (element.triggerToAdvance == AdvancementTrigger::MapNodeClicked) {
            Testing::Tap(Engine::Vec2(Engine::Camera::Main()->WorldToScreen(target->Position())));
        } else {
            Testing::Tap(*target);
        }
    }

    // Written by Obey and read by WaitForBubble; static because both of them are.
    static inline Engine::Handle<DialogBubble> answeredBubble;
};

} // namespace Tessarine
