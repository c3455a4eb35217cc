#pragma once

#include "standins/server/Service.h"

namespace StandIns {

/// The difficulty advice: a player who keeps losing a level gets its opening colours for a few more moves.
class DifficultyService : public Service {
public:
    void AddRoutes(Routes& routes) override;
};

} // namespace StandIns
