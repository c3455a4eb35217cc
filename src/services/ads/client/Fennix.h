#pragma once

#include "engine/scene/Component.h"

namespace Kestro {

namespace FennixClient {
class FennixBase;
}

/// Marks the client object, which carries the ad client's transport and, on itself or below, its providers.
class Fennix : public Engine::Component {
public:
    static void Describe(Engine::Fields<Fennix>& fields);

    /// Null before the first configuration.
    static std::shared_ptr<FennixClient::FennixBase>& Base();

    /// Replaces the client by a new one, which has no current ad and no listeners.
    static void Configure(const std::string& urlScheme, const std::string& server, const std::string& product,
                          const std::string& platform, const std::string& language);

    /// Configures from this component's fields, unless there is a client.
    void Initialize();

private:
    void OnDestroy() override { Base().reset(); }

    std::string UrlScheme;
    std::string Server;
    std::string Product;
    std::string Platform;
    std::string Language;
};

} // namespace Kestro
