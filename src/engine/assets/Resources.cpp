#include "engine/assets/Resources.h"

#include <fmt/format.h>

#include "engine/io/Files.h"

namespace Engine::Resources {

AssetLibrary& Library()
{
    // Never destroyed: singletons hold pointers to assets until the program has exited.
    static AssetLibrary* library = [] {
        auto* assets = new AssetLibrary;
        assets->AddFolder(Files::Combine(Files::ProgramDirectory(), "../assets"));
        return assets;
    }();
    return *library;
}

void ThrowMissing(std::string_view name, const std::type_info& type)
{
    throw std::runtime_error(fmt::format("there is no {} named \"{}\"", NameOfType(type), name));
}

void AddText(std::string path, std::string text)
{
    Library().AddFile({std::move(path), [text = std::move(text)] { return text; }});
}

} // namespace Engine::Resources
