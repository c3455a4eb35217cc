#pragma once

#include "standins/server/Service.h"

namespace StandIns {

/// The catalogue of the web build's store, made from the one that the phone's store sells.
class WebCatalogService : public Service {
public:
    void AddRoutes(Routes& routes) override;
};

} // namespace StandIns
