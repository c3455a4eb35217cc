/*
 * Decides when the celebration is over: a search must find nothing after a pass that wants no
 * more.
 */
#include "board/model/game/LastHurrahState.h"

namespace Tessarine::Model {

void LastHurrahState::Start()
{
    LastHurrahStarted = true;
    LastHurrahCompleted = false;
    passes = 0;
}

void LastHurrahState::EndPass(bool mayBeMore)
{
    WeWantMoreLastHurrahs = mayBeMore;
    LastHurrahExecutedAtLeastOnce = true;
}

void LastHurrahState::OnMatchesSearched(bool foundAny)
{
    if (!InProgress()) {
        return;
    }
    // Past the limit, found matches no longer ask for more, so refills cannot prolong it.
    if (foundAny && passes <= MAX_PASSES) {
        WeWantMoreLastHurrahs = true;
    } else if (!WeWantMoreLastHurrahs && LastHurrahExecutedAtLeastOnce) {
        LastHurrahCompleted = true;
    }
}

} // namespace Tessarine::Model
