#pragma once

#include "app/net/OrreryHttp.h"
#include "engine/scene/Component.h"

namespace Kestro::FennixClient {

/// The ad client's transport. It answers 200 and the text, or -1 and nothing. Most of its addresses come from the ad
/// server, so it asks only those on the web, and takes only modest answers.
class FennixOrreryHttpStringPoster final : public Engine::Component, public Utilities::IHttp {
public:
    static constexpr const char* StaticInstanceName = "OrreryHttpStringPoster";

    /// A poster on an object of its own, for whoever has no client object.
    static FennixOrreryHttpStringPoster& GetInstance();

    void Get(const std::string& url, HttpResponseDelegate responseDelegate) override;
    void Post(const std::string& url, const std::string& body, HttpResponseDelegate responseDelegate,
              const Engine::HttpHeaders& headers = {}) override;
    /// Gives up when the timer, which must last until the answer, runs out; inside this call if it has already.
    void Post(const std::string& url, const std::string& body, Utilities::ITimer& timer,
              HttpResponseDelegate responseDelegate, const Engine::HttpHeaders& headers = {}) override;

private:
    static Engine::Routine Exchange(Engine::HttpOptions options, const Utilities::ITimer* timer,
                                    HttpResponseDelegate responseDelegate);
};

} // namespace Kestro::FennixClient
