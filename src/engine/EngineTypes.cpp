#include "engine/EngineTypes.h"

#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Importers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/RenderTypes.h"
#include "engine/scene/Layers.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundHost.h"
#include "engine/ui/UiTypes.h"

namespace Engine {

void RegisterEngineTypes(TypeRegistry& types)
{
    types.Add<TextAsset, Layers>();
    types.Add<Animator, AnimationGraph>();
    types.Add<Body, BoxCollider, SphereCollider>();
    types.Add<SoundBank, SoundHost, AudioSource>();
    RegisterUiTypes(types);
    RegisterRenderTypes(types);
}

void AddEngineImporters(AssetLibrary& library)
{
    library.AddImporter(".assets.json", ImportDataAssets);
    library.AddImporter(".templates.json", ImportTemplates);
    library.AddImporter(".scene.json", ImportScene);
    library.AddImporter(".level.json", ImportText);
    library.AddImporter(".txt", ImportText);
    AddSpriteImporter(library);
    AddSoundBankImporter(library);
}

} // namespace Engine
