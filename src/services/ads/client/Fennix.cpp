/*
 * Keeps the one ad client that the game shares and builds it from the marker object in the scene.
 * Describe exposes the settings to data, Initialize passes them to Configure when no client
 * exists, and Configure collects the transport and providers from the marker's object.
 */
#include "services/ads/client/Fennix.h"

#include "engine/scene/SceneObject.h"
#include "services/ads/client/FennixBase.h"

namespace Kestro {

using FennixClient::FennixBase;

void Fennix::Describe(Engine::Fields<Fennix>& fields)
{
    fields.Add("UrlScheme", &Fennix::UrlScheme);
    fields.Add("Server", &Fennix::Server);
    fields.Add("Product", &Fennix::Product);
    fields.Add("Platform", &Fennix::Platform);
    fields.Add("Language", &Fennix::Language);
}

std::shared_ptr<FennixBase>& Fennix::Base()
{
    static std::shared_ptr<FennixBase> client;
    return client;
}

void Fennix::Configure(const std::string& urlScheme, const std::string& server, const std::string& product,
                       const std::string& platform, const std::string& language)
{
    const Engine::Handle<Fennix> marker = Engine::Stage().FindInChildren<Fennix>();
    // Without a marker the earlier client, if there is one, stays in use.
    if (!marker) {
        Engine::Log::Error("Unable to configure Fennix Client without prefab in scene");
        return;
    }
    const Engine::SceneObject& object = marker->Owner();
    Base() =
        std::make_shared<FennixBase>(urlScheme, server, product, platform, language, object.Find<Utilities::IHttp>());
    // The order found here matters: of two providers with the same type, the client uses the one
    // added first.
    for (const auto& provider : object.FindAllInChildren<FennixClient::IAdProvider>()) {
        Base()->AddProvider(provider);
    }
}

void Fennix::Initialize()
{
    if (!Base()) {
        Configure(UrlScheme, Server, Product, Platform, Language);
    }
}

} // namespace Kestro
