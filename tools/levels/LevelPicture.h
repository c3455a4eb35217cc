#pragma once

#include <glm/vec2.hpp>

#include <string>
#include <string_view>

namespace LevelPictures {

/// What a picture's file name ends in, and what the packer makes of that.
inline constexpr std::string_view PICTURE_EXTENSION = ".level.txt";
inline constexpr std::string_view LEVEL_FILE_EXTENSION = ".level.json";

/// Turns a level picture (docs/authoring.md, "A level") into the text of a level file. Throws a std::runtime_error that
/// names the faulty line.
std::string Expand(std::string_view picture);

/// Where the square a1 lies on the board's grid.
glm::ivec2 GridPositionOfFirstSquare(std::string_view picture);

} // namespace LevelPictures
