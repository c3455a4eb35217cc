#pragma once

#include <cstdint>
#include <string>

namespace Playtest {

/// One game for the automatic player.
struct TestGame {
    /// The name of the `CampaignDescription` that the level belongs to; empty for the main campaign.
    std::string campaign;
    /// The index in its campaign.
    int level = 0;
    std::uint64_t seed = 1;
    /// Unless it is given all of them, the player has no boosts, so that the result measures the level alone.
    bool withBoosts = false;
    bool withTutorials = false;
    /// Makes the moves that the game would hint at, instead of the best ones.
    bool isCasual = false;
    /// How long the player thinks before each move, on average.
    float thinkingSeconds = 0;
    /// Where to save the last frame; empty for nowhere.
    std::string screenshotPath;
};

/// How a game went. Plain bytes, since it travels from one process to another.
struct GameReport {
    /// A game that crashes has stalled too: it never reached an end.
    enum class Result { Won, Lost, Stalled };

    bool IsClean() const { return result != Result::Stalled && errors == 0; }
    std::string ToJson(const TestGame& game) const;

    Result result = Result::Stalled;
    int score = 0;
    int stars = 0;
    int moves = 0;
    int frames = 0;
    int errors = 0;
};

/// Starts the whole game, headless, for a new player, and plays the level. A process can do this only once.
GameReport Play(const TestGame& game);

} // namespace Playtest
