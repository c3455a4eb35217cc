#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "features/crafting/screens/panel/CraftingPanelState.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Engine {
class Button;
}

namespace Tessarine::Ui {

/// One of the crafting panel's views. The end of its intro, and of its outro, each ends a state of the panel.
class ICraftingContent {
public:
    virtual ~ICraftingContent() = default;

    virtual CraftingPanelState IntroState() const = 0;
    virtual CraftingPanelState OutroState() const = 0;

    virtual void SetVisible(bool visible) = 0;
    /// The intro ends with the frame if `handleTransitionTiming` is set, and otherwise when its clip says so.
    virtual void OpenContent(bool handleTransitionTiming) = 0;
    virtual void CloseContent() = 0;
    virtual void OnIntroComplete() = 0;
    virtual void OnOutroComplete() = 0;
};

class CraftingContent : public Engine::Component, public ICraftingContent {
public:
    using CraftingContentAction = Engine::Event<ICraftingContent&>;

    static void Describe(Engine::Fields<CraftingContent>& fields);

    // Shared by all views.
    static CraftingContentAction& IntroCompleteE();
    static CraftingContentAction& OutroCompleteE();
    static CraftingContentAction& CloseClickedE();

    CraftingPanelState IntroState() const override { return introState; }
    CraftingPanelState OutroState() const override { return outroState; }

    void SetVisible(bool visible) override { ShowOrHideInMotion(Owner(), visible); }
    void OpenContent(bool handleTransitionTiming) override;
    void CloseContent() override;
    void OnIntroComplete() override;
    void OnOutroComplete() override;

private:
    void OnEnable() override;
    void OnFirstRun() override { HandleInitialization(); }

    void HandleInitialization();
    void Play(bool isIntro);
    Engine::Routine CompleteAtEndOfFrame(bool isIntro);

    CraftingPanelState introState = CraftingPanelState::None;
    CraftingPanelState outroState = CraftingPanelState::None;
    Engine::Handle<Engine::SceneObject> IntroAnimation;
    Engine::Handle<Engine::SceneObject> OutroAnimation;
    Engine::Handle<Engine::Button> CloseButton;
};

// The kinds of view, by which the panel finds them.
class CraftingEmptyContent : public CraftingContent {};
class CraftingCreateContent : public CraftingContent {};
class CraftingProgressContent : public CraftingContent {};
class CraftingCollectContent : public CraftingContent {};
class CraftingListContent : public CraftingContent {};

} // namespace Tessarine::Ui
