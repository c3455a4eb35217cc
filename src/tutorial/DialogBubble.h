#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "tutorial/DialogElement.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

/// One speaker of a bubble: a face, and the words or charms beside it.
class DialogBubbleSubLayout : public Engine::Component {
public:
    static void Describe(Engine::Fields<DialogBubbleSubLayout>& fields);

    void Initialize(const DialogSequence& sequence, const DialogElement& definition);
    void SetText(std::string_view text);
    void UpdateText(std::string_view stringId);

    DialogElement::CharacterLayout characterLayout = DialogElement::CharacterLayout::None;

private:
    Engine::Handle<Engine::Image> characterFace;
    Engine::Handle<Engine::Label> speechText;
    Engine::Handle<Engine::SceneObject> charmGrid;
    Engine::Handle<Engine::SceneObject> tapToContinue;
    Engine::Handle<Engine::SceneObject> charmPrefab;
};

/// The speech bubble of one tutorial element. It slides in and out, speaks, points its arrow and takes the tap.
class DialogBubble : public Engine::Component {
public:
    using Callback = std::function<void()>;

    static void Describe(Engine::Fields<DialogBubble>& fields);
    /// False when neither the element nor the sequence names a template.
    static Engine::Handle<DialogBubble> Create(DialogSequence& sequence, const DialogElement& element,
                                               ObjectHandle anchor);
    /// Whether any bubble exists.
    static bool Any();

    /// In a level a transition also waits for the board. After an outro without a callback the bubble goes.
    void DoTransition(bool forward, Callback callback = {});
    void CloseBubble(Callback callback) { DoTransition(false, std::move(callback)); }
    void DestroyMe();
    /// The player has done what the arrow asked for.
    void StopPointing();
    bool IsPointingAt(const Engine::SceneObject& object) const;

    bool TakesTaps() const;
    /// Whether the speaker and the words lie over that point of the screen.
    bool Covers(Engine::Vec2 screenPoint) const;
    /// The player has made a move over it. It leaves without waiting for the board, or a quick player would keep it.
    void LeaveForMove();

    void AdjustBubbleDialogPosition(float x, float y);
    void SetText(std::string_view text);
    void UpdateText(std::string_view stringId);

    void OnClick() { dialogClicked(); }
    void StopAllFUE();
    /// Stops the tutorial and leaves: to the map with the life back, but from the map, or before the first win, to the
    /// title. In a level for which moves were bought, or after a move over the bubble, it only taps the bubble.
    void LoadMapScreen();

    Engine::Event<> dialogClicked;

private:
    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Show();
    void ChooseLayout();
    void SetShown(bool isShown);
    void StopTransition();
    void Slide(bool forward);
    void CreateArrow();
    /// The player has made a move: the hand stays away from what it has set off, and returns if the move was in vain.
    void OnBoardMoves(bool areActionsActive);
    Engine::Routine PointAgain();
    Engine::Routine Enter();
    Engine::Routine FinishTransition(bool forward);
    Engine::Routine AcceptTapsSoon();

    ObjectHandle InputBlocker;
    ObjectHandle Content;
    std::vector<Engine::Handle<DialogBubbleSubLayout>> layouts;
    /// So that the tap which brought the bubble does not also dismiss it.
    float clickResponseDelay = 0.3f;

    DialogSequence* Sequence = nullptr;
    const DialogElement* Definition = nullptr;
    Engine::Handle<DialogBubbleSubLayout> activeSubLayout;
    ObjectHandle arrow;
    Engine::Tween tweener;
    /// 0 in its place, and 1 off the screen.
    float distanceAway = 1;
    /// Where it is away: 1 on the right, and -1 on the left.
    float side = 1;
    Callback onFinished;
    bool waitingForIdleAndThenDestroy = false;
    bool hasPlayerMoved = false;
};

} // namespace Tessarine
