#pragma once

#include "LevelPicture.h"
#include "engine/core/Json.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LevelPictures {

/// A place in the picture, from (0, 0) at its upper left. Ordered as the picture is read.
struct Square {
    int row = 0;
    int column = 0;

    auto operator<=>(const Square&) const = default;
    /// As authors write it: "a1".
    std::string Name() const;
};

using Squares = std::vector<Square>;

/// The keys of a cell's node and of the nodes in it; those that it does not have are null.
struct CellPlan {
    bool IsSpawner() const { return keys.contains("IsSpawnpoint"); }

    Engine::Json keys = Engine::Json::object();
    Engine::Json piece;
    Engine::Json fixture;
    Engine::Json portal;
    /// For a portal's exit.
    Squares entrances;
    /// On the stretch of a conveyor that lies outside the board.
    bool isHidden = false;
};

struct ConveyorPlan {
    bool isGlacier = false;
    int layer = 0;
    Squares track;
};

struct CloudPlan {
    Squares cells;
    /// Where the first cell may stand, beginning with where it does.
    Squares anchors;
};

struct HatcheryPlan {
    std::string sequence;
    bool ignoresColor = false;
    Squares cells;
};

/// What a picture says, before it is written out as a tree of nodes.
struct LevelPlan {
    /// Throws a std::runtime_error that names the faulty line. Names are checked unless `content` is empty.
    static LevelPlan Read(std::string_view picture, const ContentNames& content);

    int width = 0;
    int height = 0;
    Engine::Json boardKeys = Engine::Json::object();
    std::map<Square, CellPlan> cells;
    std::vector<ConveyorPlan> conveyors;
    std::vector<CloudPlan> clouds;
    std::vector<HatcheryPlan> hatcheries;
};

} // namespace LevelPictures
