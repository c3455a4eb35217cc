#pragma once

#include <glm/vec2.hpp>

#include <set>
#include <string>
#include <string_view>

namespace LevelPictures {

/// What a picture's file name ends in, and what the packer makes of that.
inline constexpr std::string_view PICTURE_EXTENSION = ".level.txt";
inline constexpr std::string_view LEVEL_FILE_EXTENSION = ".level.json";

/// The names of the pieces, fixtures and sequences that there are, among others.
using ContentNames = std::set<std::string, std::less<>>;

/// Turns a level picture (docs/authoring.md, "A level") into the text of a level file. Throws a std::runtime_error that
/// names the faulty line. Only with a list of names does it know a misspelt one.
std::string Expand(std::string_view picture, const ContentNames& content = {});

/// Where the square a1 lies on the board's grid.
glm::ivec2 GridPositionOfFirstSquare(std::string_view picture);

} // namespace LevelPictures
