#pragma once

#include "board/model/ModelFwd.h"

#include <functional>

namespace Tessarine {

/// Gives the held objects back to the board.
using GetBoardFinishActionDelegate = std::function<void()>;

/// Told that the objects it asked for are now held for it. Answers false to give them back at once.
using GetBoardStartDelegate = std::function<bool(IViewAction* whom, GetBoardFinishActionDelegate onFinish)>;

} // namespace Tessarine
