#pragma once

#include <string>

namespace Packer {

/// Zips every bundle folder below `assets` into `output` and writes the concept file there. An archive that is up to
/// date is left alone, and one that has no folder any more is deleted. Throws when it cannot.
void Pack(const std::string& assets, const std::string& output);

/// A make rule that names everything which the concept file in `output` depends on.
std::string DependencyRule(const std::string& assets, const std::string& output);

} // namespace Packer
