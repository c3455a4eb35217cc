#pragma once

namespace Tessarine::Model {

/// How far the last hurrah has got. It sets off special gems pass after pass, until a pass and the search for matches
/// after it have both come up empty.
class LastHurrahState {
public:
    /// Ends a celebration whose refills bring new matches or special gems as fast as it clears them.
    static constexpr int MAX_PASSES = 100;

    bool HasStarted() const { return LastHurrahStarted; }
    bool IsCompleted() const { return LastHurrahCompleted; }
    bool InProgress() const { return LastHurrahStarted && !LastHurrahCompleted; }
    bool WantsAnotherPass() const { return WeWantMoreLastHurrahs; }

    void Start();
    /// For a command that was held back for the celebration, and comes after it has completed.
    void Reopen() { LastHurrahCompleted = false; }

    /// False when the passes are used up.
    bool BeginPass() { return ++passes <= MAX_PASSES; }
    void EndPass(bool mayBeMore);
    /// Ignored unless it has started.
    void AskForAnotherPass() { WeWantMoreLastHurrahs |= LastHurrahStarted; }
    void OnMatchesSearched(bool foundAny);

private:
    bool LastHurrahStarted = false;
    bool LastHurrahCompleted = false;
    bool LastHurrahExecutedAtLeastOnce = false;
    bool WeWantMoreLastHurrahs = false;
    int passes = 0;
};

} // namespace Tessarine::Model
