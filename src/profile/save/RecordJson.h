#pragma once

#include "engine/core/JsonFwd.h"
#include "profile/save/IPersistable.h"

#include <string>
#include <string_view>

/// A saved record as JSON: its field table, and the members that every record has. Failures throw.
namespace Tessarine::Persistence::RecordJson {

/// The object form, which the cloud and a few local files use.
Engine::Json ToTree(IPersistable& record);
std::string ToObjectForm(IPersistable& record);
/// Members that the tree lacks keep their values.
void FillFromTree(IPersistable& record, const Engine::Json& tree);
/// The same, but a text that names no data version has version 0.
void FillFromObjectForm(IPersistable& record, std::string_view text);

/// The text of the record's local file, in the form that the record asks for.
std::string ToFileText(IPersistable& record);
void FillFromFileText(IPersistable& record, std::string_view text);

} // namespace Tessarine::Persistence::RecordJson
