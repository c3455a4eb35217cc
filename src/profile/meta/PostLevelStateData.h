#pragma once

namespace Tessarine {
class LevelDescription;
}

namespace Tessarine::Meta {

/// What the map needs to know to celebrate the level that was just won.
struct PostLevelStateData {
    bool won = false;
    bool firstTime = false;
    LevelDescription* level = nullptr;
    int starsThisWin = 0;
    /// The stars beyond the level's earlier best.
    int newStars = 0;
    /// -1 for a daily challenge.
    int lastNodeIndex = -1;
    int nextNodeIndex = -1;
};

} // namespace Tessarine::Meta
