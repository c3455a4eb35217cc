#pragma once

#include "engine/assets/AssetLibrary.h"

namespace Engine {

void ImportDataAssets(const AssetFile& file, AssetLibrary& library);
void ImportTemplates(const AssetFile& file, AssetLibrary& library);
void ImportScene(const AssetFile& file, AssetLibrary& library);
void ImportText(const AssetFile& file, AssetLibrary& library);

} // namespace Engine
