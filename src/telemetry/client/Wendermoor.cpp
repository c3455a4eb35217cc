#include "telemetry/client/Wendermoor.h"

#include "app/net/OrreryHttp.h"
#include "engine/util/Text.h"

namespace Kestro::Wendermoor {

using Engine::Text::ToLower;
using Utilities::OrreryHttp;

Wendermoor::Wendermoor(const ClientIdentity& identity, std::string_view gameName, std::string_view environment)
    : yarm(ToLower(gameName), ToLower(environment), "yarm-" + ToLower(identity.platform) + ".json",
           OrreryHttp::GetInstance(), log),
      impl(identity, yarm, OrreryHttp::GetInstance(), Tessarine::OrreryFilePersistor("wendermoor_"), log)
{
}

void Wendermoor::Update()
{
    yarm.Update();
    impl.Update();
}

} // namespace Kestro::Wendermoor
