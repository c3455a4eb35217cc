#pragma once

#include <string>
#include <vector>

#include "engine/core/Json.h"

// A table writes a family of assets or templates as one row each; docs/engine.md describes the form.
namespace Engine {

struct TableRow {
    std::string name;
    Json definition;
};

bool IsTable(const Json& json);

/// Throws a DataError that names the table and the row.
std::vector<TableRow> ExpandTable(const std::string& name, const Json& table);

} // namespace Engine
