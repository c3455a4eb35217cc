#pragma once

#include "app/platform/Timers.h"
#include "engine/net/Http.h"

#include <functional>
#include <string>

namespace Kestro::Utilities {

/// Requests whose answer is a text.
class IHttp {
public:
    /// 200 and the answer, or -1 and what went wrong. It can outlive its caller, so it must capture a handle.
    using HttpResponseDelegate = std::function<void(int status, const std::string& body)>;

    virtual ~IHttp() = default;

    virtual void Get(const std::string& url, HttpResponseDelegate callback) = 0;
    virtual void Post(const std::string& url, const std::string& body, HttpResponseDelegate callback,
                      const Engine::HttpHeaders& headers = {}) = 0;
    /// A client that keeps no time-outs ignores the timer.
    virtual void Post(const std::string& url, const std::string& body, ITimer& /*timer*/, HttpResponseDelegate callback,
                      const Engine::HttpHeaders& headers = {})
    {
        Post(url, body, std::move(callback), headers);
    }
};

/// The client that telemetry and the online services share. It answers on the main thread, on a later frame.
class OrreryHttp final : public IHttp {
public:
    static OrreryHttp& GetInstance();

    using IHttp::Post;

    void Get(const std::string& url, HttpResponseDelegate callback) override;
    void Post(const std::string& url, const std::string& body, HttpResponseDelegate callback,
              const Engine::HttpHeaders& headers = {}) override;
};

} // namespace Kestro::Utilities
