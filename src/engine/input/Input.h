#pragma once

#include "engine/core/Math.h"

#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

/// The finger on the screen during one frame. Positions are screen pixels, y up.
struct Touch {
    TouchPhase phase = TouchPhase::Began;
    Vec2 position{0.0f};
    /// How far the finger has moved since the last frame.
    Vec2 delta{0.0f};
    Vec2 start{0.0f};

    bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Canceled; }
};

/// One thing done at the keyboard while text is being edited.
struct KeyStroke {
    enum class Kind { Text, Backspace, Enter };

    Kind kind = Kind::Text;
    /// UTF-8; only for `Kind::Text`.
    std::string text;
};

/// What the player is doing in this frame: one touch (the mouse), the back key and typing.
///
/// The window, tests and automation all feed it through the same calls. What they feed is queued and shows from the
/// next frame on, one touch phase a frame, so even a click shorter than a frame is seen to begin and then to end.
class Input {
public:
    static Input& Instance();

    int TouchCount() const { return CurrentTouch() ? 1 : 0; }
    /// Present from the frame in which the touch begins to the frame in which it ends.
    const std::optional<Touch>& CurrentTouch() const { return isTouchCovered ? NO_TOUCH : TouchOnScreen(); }
    /// The same for the UI, which also gets the touches that land on a cover.
    const std::optional<Touch>& TouchOnScreen() const { return isTouchIgnored ? NO_TOUCH : touch; }
    /// Where the pointer was last seen, pressed or not.
    Vec2 PointerPosition() const { return pointerPosition; }
    /// Notches of the mouse wheel in this frame; positive is away from the player.
    float WheelDelta() const { return keys.wheel; }
    /// True in the one frame in which the back key (Escape) was let go, unless that was hasty.
    bool BackReleased() const { return keys.backReleased && !isCovered && !IsHasty(); }
    const std::vector<KeyStroke>& KeyStrokes() const { return keys.strokes; }

    void PressPointer(Vec2 position);
    void MovePointer(Vec2 position);
    void ReleasePointer(Vec2 position);
    /// Ends a touch without completing it, as when the window loses the focus.
    void CancelPointer();
    /// A press and a release; takes two frames to play.
    void Tap(Vec2 position);
    void TurnWheel(float notches);
    void ReleaseBack();
    void Type(std::string_view text);
    void Strike(KeyStroke::Kind key);

    /// Something has come up that the player has not seen yet. Presses and the back key were meant for what lay there
    /// before, and do nothing until the player has paused for a moment.
    void IgnoreHastyPresses();
    /// What lies on the screen does something else from now on. A click that is under way, and the second one of a
    /// double-click, were meant for what it did before, and do nothing.
    void NoteNewMeaning();
    /// By `SeenTime`.
    double LastNewMeaning() const { return lastNewMeaning; }
    /// Nobody hears any more of the touch that has just begun.
    void IgnoreTouch() { isTouchIgnored = true; }
    /// Something is on the screen from the end of this frame on. A press that is heard in the next may be older.
    void NoteArrival() { hasArrival = true; }
    /// Seconds as the player has seen them. A press made while a long frame is being built is heard only after it, so
    /// a frame counts for hardly longer than the one before it.
    double SeenTime() const { return seenTime; }
    /// The `SeenTime` at which the touch would have begun had it not waited for those before it to play.
    double PressTime() const { return pressTime; }

    /// For `InputCover`: hides the back key, and the touches that begin from now on. One under way is cancelled.
    void SetCovered(bool covered);
    bool IsCovered() const { return isCovered; }
    /// Whether the back key was let go in this frame, unless that was hasty; nobody else hears of it then.
    bool TakeCoveredBack();

    /// Turns what was fed into the state of a new frame.
    void BeginFrame();

private:
    struct PointerAction {
        enum class Kind { Press, Move, Release, Cancel };

        Kind kind;
        Vec2 position;
        /// By `SeenTime`: the first frame after it was fed.
        std::optional<double> time{};
    };

    struct Keys {
        bool backReleased = false;
        float wheel = 0.0f;
        std::vector<KeyStroke> strokes;
    };

    static constexpr std::optional<Touch> NO_TOUCH{};

    float SeenDelta();
    bool IsHasty() const { return seenTime < hasteEnd; }
    void AwaitPress();
    void ProlongHaste();
    void FollowTouch();

    std::deque<PointerAction> pointerQueue;
    std::optional<Touch> touch;
    Vec2 pointerPosition{0.0f};
    Keys keys;
    Keys queuedKeys;
    bool isCovered = false;
    bool isTouchCovered = false;
    bool isTouchIgnored = false;
    double seenTime = 0;
    double pressTime = 0;
    float lastDelta = 0;
    bool hasArrival = false;
    /// Presses that begin before this are hasty, and each of them puts it off until the limit.
    double hasteEnd = 0;
    double hasteLimit = 0;
    double lastNewMeaning = 0;
};

} // namespace Engine
