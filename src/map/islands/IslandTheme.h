#pragma once

#include "engine/assets/Asset.h"

#include <functional>
#include <string>

namespace Engine {
class Sprite;
}

namespace Tessarine {

/// What stands for an island where the island itself is not loaded.
class IslandTheme : public Engine::Asset {
public:
    using IconCallback = std::function<void(Engine::Handle<Engine::Sprite>)>;

    static void Describe(Engine::Fields<IslandTheme>& fields);

    /// Answers with a false handle if the load fails. A second request takes the place of an unanswered one.
    void LoadIcon(IconCallback onLoaded);

private:
    void OnIconLoaded(const std::string& conceptID, Engine::Handle<Engine::Sprite> icon);

    std::string iconConceptID;
    IconCallback iconLoadedCallback;
};

} // namespace Tessarine
