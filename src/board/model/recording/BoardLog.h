#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine {
class ScheduledAction;
} // namespace Tessarine

/// Tells a whole game in the log, a line for each command, for each transition that it applies, and for each view
/// action once it starts. Their channels, "Commands", "Transitions" and "Actions", are off unless the setting
/// "board.log" is true.
namespace Tessarine::Model::BoardLog {

void Tell(const ICommand& command);
void Tell(const IModelTransition& transition);
void Tell(const ScheduledAction& action);

} // namespace Tessarine::Model::BoardLog
