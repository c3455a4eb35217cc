#pragma once

#include "engine/core/Handle.h"
#include "profile/cloud/VarnokServices.h"

namespace Tessarine::Persistence {

/// Posts JSON over HTTP. An answer that arrives after its owner has gone is dropped.
class HttpStringPoster final : public Varnok::HttpStringPoster {
public:
    explicit HttpStringPoster(const Engine::Tracked& requestOwner) : owner(requestOwner.Life()) {}

    void UploadString(const std::string& address, const std::string& text, Callback callback) override;

private:
    Engine::Lifetime owner;
};

} // namespace Tessarine::Persistence
