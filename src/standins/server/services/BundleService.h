#pragma once

#include "standins/server/Service.h"

namespace StandIns {

/// The content server. It hands out the concept file and the bundles from the folder "bundles" of its data, and what
/// is not there from the packaged content: to publish newer content, pack it into that folder.
class BundleService : public Service {
public:
    explicit BundleService(const std::string& dataDirectory);

    void AddRoutes(Routes& routes) override;

private:
    Response Serve(const std::string& name) const;

    std::string publishedDirectory;
};

} // namespace StandIns
