/*
 * Chooses a layout for the device when a component is created. `PrefabSelectLoader` instantiates a
 * template under its owner, at once if it has the template and otherwise from the callback of a
 * bundle load, so its layout may appear after `OnCreate` has returned. `PrefabSelector` has both
 * layouts already and only switches between them.
 */
#include "content/bundles/PrefabSelectLoader.h"

#include "app/App.h"
#include "app/platform/IPlugIns.h"
#include "content/bundles/AssetBundleManager.h"
#include "shell/platform/StaticOrreryPlatform.h"

namespace Tessarine {

using Engine::Handle;
using Engine::SceneObject;

namespace {

bool IsMobile()
{
    return OrreryPlatform::StaticOrreryPlatform::Get().IsMobile();
}

} // namespace

void PrefabSelectLoader::Describe(Engine::Fields<PrefabSelectLoader>& fields)
{
    fields.Add("mobilePrefabConceptID", &PrefabSelectLoader::mobilePrefabConceptID);
    fields.Add("webglPrefabConceptID", &PrefabSelectLoader::webglPrefabConceptID);
    fields.Add("MobilePrefab", &PrefabSelectLoader::MobilePrefab);
    fields.Add("WebGLPrefab", &PrefabSelectLoader::WebGLPrefab);
    fields.Add("IphoneXPrefab", &PrefabSelectLoader::IphoneXPrefab);
    fields.Add("prefabInstance", &PrefabSelectLoader::prefabInstance);
}

void PrefabSelectLoader::OnCreate()
{
    // A layout that is already set is kept as it is, without any offsets for cut-outs.
    if (prefabInstance) {
        return;
    }
    if (!IsMobile()) {
        CreateOrLoad(WebGLPrefab, webglPrefabConceptID);
    } else if (App::PlugIns().IsDeviceiPhoneX() && IphoneXPrefab) {
        // This template has no concept id to load by, so a device of this kind without one falls
        // through to the mobile layout.
        SetPrefabInstance(IphoneXPrefab);
    } else {
        CreateOrLoad(MobilePrefab, mobilePrefabConceptID);
    }
}

void PrefabSelectLoader::CreateOrLoad(Handle<SceneObject> prefab, const std::string& conceptID)
{
    // A template wins over the concept id, which is then not used.
    if (prefab) {
        SetPrefabInstance(prefab);
        return;
    }
    // Until the callback runs `prefabInstance` is null, and `SelectPrefab` throws.
    Bundles::AssetBundleManager::Instance()->LoadAsset<SceneObject>(conceptID,
                                                                    {this, &PrefabSelectLoader::OnPrefabLoaded});
}

void PrefabSelectLoader::OnPrefabLoaded(const std::string&, Handle<SceneObject> prefab)
{
    // A failed load leaves the component without a layout.
    if (prefab) {
        SetPrefabInstance(prefab);
    }
}

void PrefabSelectLoader::SetPrefabInstance(Handle<SceneObject> prefab)
{
    prefabInstance = Engine::Instantiate(prefab, Owner());
    // Activated explicitly, so that the layout shows even when its template is inactive.
    prefabInstance->SetActive(true);
    if (App::PlugIns().IsAndroidNotchPresent()) {
        AvoidCutOuts();
    }
}

void PrefabSelectLoader::AvoidCutOuts()
{
    const int bottom = App::PlugIns().GetBottomNotchDisplayHeight();
    Engine::Log::Info("NotchDisplay Bottom Height {}", bottom);
    const int top = App::PlugIns().GetTopNotchDisplayHeight();
    Engine::Log::Info("NotchDisplay Top Height {}", top);
    // Half of each height is used, rounded down: a bottom of 81 and a top of 60 give {0, 40} and
    // {0, -30}. The top is negative so that both edges move inwards.
    prefabInstance->SetOffsets({0, bottom / 2}, {0, -(top / 2)});
}

void PrefabSelector::Describe(Engine::Fields<PrefabSelector>& fields)
{
    fields.Add("MobilePrefab", &PrefabSelector::MobilePrefab);
    fields.Add("WebGLPrefab", &PrefabSelector::WebGLPrefab);
}

void PrefabSelector::OnCreate()
{
    // The choice is not among the described fields; it is made anew at each creation. Both layouts
    // must be set, as both are dereferenced below.
    activePrefab = IsMobile() ? MobilePrefab : WebGLPrefab;
    MobilePrefab->SetActive(false);
    WebGLPrefab->SetActive(false);
    activePrefab->SetActive(true);
}

} // namespace Tessarine
