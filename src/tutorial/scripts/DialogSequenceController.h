#pragma once

#include "engine/scene/Component.h"

namespace Tessarine {

class DialogSequence;

/// The base of a sequence's own script. It moves the sequence past the elements that are ExternallyControlled.
class DialogSequenceController : public Engine::Component {
public:
    static void Describe(Engine::Fields<DialogSequenceController>& fields);

    /// The sequence has reached its `ExternalControlStartIndex`.
    virtual void Begin() {}
    /// For a run that restarts beyond that index: the element before the one to go on with.
    virtual int Resume() { return -1; }
    /// What the current element says in place of its own text. Empty for that text.
    virtual std::string OtherStringID() const { return {}; }

    void Advance();
    /// Whether the current element waits for the script.
    bool HasControl() const;
    /// Waits for that, after giving the last bubble time to leave.
    Engine::Routine WaitForControl();

    /// It removes its own object, and the sequence leaves that alone.
    bool selfDestructing = false;
    /// The seconds that it leaves a bubble before it jumps.
    float bubbleTransitionTime = 0.4f;
    DialogSequence* dialogSequence = nullptr;
};

} // namespace Tessarine
