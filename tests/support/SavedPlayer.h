#pragma once

#include <filesystem>

#include "engine/io/Files.h"
#include "engine/time/Clock.h"
#include "support/engine/Sandbox.h"

namespace Testing {

/// Gives the test the progress of a player whose data folder is kept in tests/journey. Call it before the launch.
inline void ContinueAs(std::string_view savedPlayer)
{
    namespace fs = std::filesystem;
    const fs::path project = fs::canonical(Engine::Files::ProgramDirectory() + "/../assets").parent_path();
    fs::copy(project / "tests/journey" / savedPlayer, ScratchDirectory() + "/data");
    // Not before their last game.
    Engine::Clock::Simulate({2027, 1, 4, 12, 0, 0, Engine::DateTimeKind::Utc});
}

} // namespace Testing
