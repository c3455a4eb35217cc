#pragma once

#include "engine/assets/Resources.h"
#include "shell/GameTypes.h"
#include "support/engine/EngineTest.h"

namespace Testing {

/// The game's content, with no application running.
class ContentTest : public EngineTest {
protected:
    ContentTest() { Tessarine::RegisterGameTypes(); }

    /// Adds assets, written as in a file of assets.
    static void Define(std::string json) { Engine::Resources::AddText("test.assets.json", std::move(json)); }

    template <class T>
    static T& Get(std::string_view name)
    {
        return Engine::Resources::Get<T>(name);
    }
};

} // namespace Testing
