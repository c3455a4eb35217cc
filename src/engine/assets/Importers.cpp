#include "engine/assets/Importers.h"

#include "engine/assets/AssetReader.h"
#include "engine/assets/Definitions.h"
#include "engine/scene/Template.h"
#include "engine/scene/TreeBuilder.h"

namespace Engine {

void ImportDataAssets(const AssetFile& file, AssetLibrary& library)
{
    for (const auto* entry : library.GetDefinitions().AddDocument(Definitions::Kind::Data, ParseJson(file.read()))) {
        const auto create = [&file, &library, entry] {
            return AssetReader(library, file.path).CreateAsset(entry->json);
        };
        const auto load = [&file, &library, entry](Asset& asset) {
            Json fields = library.GetDefinitions().ResolveAsset(entry->json);
            fields.erase("type");
            fields.erase("from");
            AssetReader(library, file.path).ReadFields(asset, fields);
        };
        library.Declare({entry->name, create, load});
    }
}

void ImportTemplates(const AssetFile& file, AssetLibrary& library)
{
    for (const auto* entry :
         library.GetDefinitions().AddDocument(Definitions::Kind::Template, ParseJson(file.read()))) {
        const auto load = [&file, &library, entry](Asset& asset) {
            TreeBuilder(library, file.path).Build(static_cast<Template&>(asset), entry->json);
        };
        library.Declare({entry->name, [] { return std::make_unique<Template>(); }, load});
    }
}

void ImportScene(const AssetFile& file, AssetLibrary& library)
{
    // Read at once, as templates are, so that it still opens when the folder has been replaced or moved meanwhile.
    const auto load = [&file, &library, text = file.read()](Asset& asset) {
        TreeBuilder(library, file.path).Build(static_cast<Scene&>(asset), ParseJson(text));
    };
    library.Declare({file.Stem(), [] { return std::make_unique<Scene>(); }, load});
}

void ImportText(const AssetFile& file, AssetLibrary& library)
{
    const auto load = [&file](Asset& asset) { static_cast<TextAsset&>(asset).text = file.read(); };
    library.Declare({file.Stem(), [] { return std::make_unique<TextAsset>(); }, load});
}

} // namespace Engine
