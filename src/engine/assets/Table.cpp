#include "engine/assets/Table.h"

#include <fmt/format.h>

#include "engine/reflect/ReadContext.h"
#include "engine/util/Text.h"

namespace Engine {
namespace {

/// A row's cells, by the placeholder that stands for each.
using Cells = std::vector<std::pair<std::string, Json>>;

std::string FillText(std::string text, const Cells& cells)
{
    for (const auto& [placeholder, cell] : cells) {
        if (Text::Contains(text, placeholder)) {
            text = Text::Replace(text, placeholder, cell.is_string() ? cell.get<std::string>() : ToText(cell));
        }
    }
    return text;
}

/// A text that is nothing but a placeholder becomes the cell itself, whatever its type; a null cell drops its member.
Json Fill(const Json& pattern, const Cells& cells)
{
    if (pattern.is_string()) {
        const auto& text = pattern.get_ref<const std::string&>();
        const auto whole = std::ranges::find(cells, text, &Cells::value_type::first);
        return whole != cells.end() ? whole->second : Json(FillText(text, cells));
    }
    if (!pattern.is_structured()) {
        return pattern;
    }
    Json filled(pattern.type());
    for (const auto& member : pattern.items()) {
        Json value = Fill(member.value(), cells);
        if (pattern.is_array()) {
            filled.push_back(std::move(value));
        } else if (!value.is_null() || member.value().is_null()) {
            filled[FillText(member.key(), cells)] = std::move(value);
        }
    }
    return filled;
}

void SetByPath(Json& definition, const std::string& path, const Json& value)
{
    Json* target = &definition;
    for (const std::string& step : Text::Split(path, '.')) {
        target = &(*target)[step];
    }
    *target = value;
}

TableRow ExpandRow(const Json& each, const std::vector<std::string>& columns, const Json& row, size_t index)
{
    Json definition = each;
    Cells cells{{"${index}", index}};
    for (size_t column = 0; column < columns.size(); ++column) {
        const bool isField = !columns[column].starts_with('$');
        const Json cell = column < row.size() ? row[column] : Json();
        cells.emplace_back(fmt::format("${{{}}}", columns[column].substr(isField ? 0 : 1)), cell);
        if (isField && !cell.is_null()) {
            SetByPath(definition, columns[column], cell);
        }
    }
    if (row.size() == columns.size() + 1 && row.back().is_object()) {
        definition.update(row.back(), true);
    } else if (row.size() > columns.size()) {
        throw DataError("has more cells than there are columns");
    }

    const std::string name = FillText(definition.at("name").get<std::string>(), cells);
    cells.emplace(cells.begin(), "${name}", name);
    definition.erase("name");
    return {name, Fill(definition, cells)};
}

} // namespace

bool IsTable(const Json& json)
{
    return json.contains("rows") && (json.contains("each") || json.contains("columns")) && !json.contains("type");
}

std::vector<TableRow> ExpandTable(const std::string& name, const Json& table)
{
    std::vector<TableRow> rows;
    try {
        const Json each = table.value("each", Json::object());
        const auto columns = table.value("columns", std::vector<std::string>{"name"});
        for (const Json& row : table.at("rows")) {
            rows.push_back(ExpandRow(each, columns, row.is_array() ? row : Json::array({row}), rows.size()));
        }
    } catch (const std::exception& failure) {
        throw DataError(fmt::format("table {}, row {}: {}", name, rows.size(), failure.what()));
    }
    return rows;
}

} // namespace Engine
