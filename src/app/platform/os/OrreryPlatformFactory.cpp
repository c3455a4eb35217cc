/*
 * Compares the setting "platform" with a fixed system name, case included. Without the setting the
 * answer is Android; an unknown name makes all three checks false.
 */
#include "app/platform/os/OrreryPlatformFactory.h"

#include "engine/io/Settings.h"

namespace OrreryAdapter {
namespace {

bool IsBuiltFor(std::string_view system)
{
    return Engine::Settings::Get("platform", "Android") == system;
}

} // namespace

bool OrreryApplicationFacade::IsIOS() const
{
    return IsBuiltFor("iOS");
}

bool OrreryApplicationFacade::IsAndroid() const
{
    return IsBuiltFor("Android");
}

bool OrreryApplicationFacade::IsWebGL() const
{
    return IsBuiltFor("WebGL");
}

} // namespace OrreryAdapter
