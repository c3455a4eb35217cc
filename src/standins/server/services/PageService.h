#pragma once

#include "standins/server/Service.h"

namespace StandIns {

/// The pages that the game opens in the browser: the legal documents and the help centre.
class PageService : public Service {
public:
    void AddRoutes(Routes& routes) override;
};

} // namespace StandIns
