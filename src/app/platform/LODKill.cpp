/*
 * Switches off the listed targets when the device is in the Low class, then disables the component
 * itself. One template serves both kinds of target, and the Kill overloads decide what switching
 * off means for each.
 */
#include "app/platform/LODKill.h"

#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"

namespace Tessarine {
namespace {

void Kill(Engine::SceneObject& object)
{
    object.SetActive(false);
}

void Kill(Engine::Animator& animator)
{
    animator.SetEnabled(false);
}

} // namespace

template <class Target>
void LODKiller<Target>::Describe(Engine::Fields<LODKiller>& fields)
{
    fields.Add("MediumCapsKillList", &LODKiller::MediumCapsKillList);
    fields.Add("LowCapsKillList", &LODKiller::LowCapsKillList);
}

template <class Target>
void LODKiller<Target>::OnCreate()
{
    if (App::Platform().HardwareDevice().PerfCaps() == Platform::HardwareDevice::DeviceCaps::Low) {
        for (const Engine::Handle<Target>& target : MediumCapsKillList) {
            // Items in this list are reported but still switched off, just like those in the low
            // list.
            Engine::Log::Error(
                "LODKill found item in MediumCapsKillList. MediumCaps is no longer supported. Found in Game Object {}",
                Owner().Name());
            Kill(*target);
        }
        for (const Engine::Handle<Target>& target : LowCapsKillList) {
            Kill(*target);
        }
    }
    // Runs on every device, since the work is finished whether or not anything was switched off.
    SetEnabled(false);
}

// The template's members are defined in this source file, so each target type must be instantiated
// here. A new type also needs a Kill overload above the template.
template class LODKiller<Engine::SceneObject>;
template class LODKiller<Engine::Animator>;

} // namespace Tessarine
