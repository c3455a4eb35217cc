/*
 * Turns a saved record into JSON text and fills a record from it, through the field table that
 * ObjectParser walks. The cloud tree and plain local files use the object form, while a record
 * that supports Orrery JSON gets a prefixed file in the marked form. Both readers end in Fill, and
 * both leave a record at version 0 when its text names none.
 */
#include "profile/save/RecordJson.h"

#include "engine/core/Json.h"
#include "engine/util/Numbers.h"
#include "profile/save/ObjectParser.h"

namespace Tessarine::Persistence::RecordJson {

using Engine::Json;
using Varnok::ObjectParser;

namespace {

constexpr std::string_view OrreryJSONPrefixString = "newjson";
constexpr const char* DATA_VERSION = "dataVersion";

void Fill(IPersistable& record, const Json& tree, ObjectParser::Form form)
{
    ObjectParser::setObjectFieldsFromJsonDictionary(record.Members(), tree, form);
    if (tree.contains(DATA_VERSION)) {
        // Read as a double and converted with a check, in place of a plain integer read.
        record.SetDataVersion(Engine::Numbers::Checked(tree[DATA_VERSION].get<double>()));
    }
}

} // namespace

Json ToTree(IPersistable& record)
{
    Json tree = ObjectParser::toJsonDictionary(record.Members());
    tree[DATA_VERSION] = record.GetDataVersion();
    // Only a bundled record carries this flag, and Fill does not read it back by name.
    if (record.GetNetworkSavePolicy() == NetworkSavePolicy::Bundled) {
        tree["IsPublicSocialData"] = record.IsPublicSocialData();
    }
    return tree;
}

std::string ToObjectForm(IPersistable& record)
{
    return Engine::ToText(ToTree(record));
}

void FillFromTree(IPersistable& record, const Json& tree)
{
    Fill(record, tree, ObjectParser::Form::Object);
}

void FillFromObjectForm(IPersistable& record, std::string_view text)
{
    const Json tree = Engine::ParseJson(text);
    // A new record starts at its type's current version, so without this reset an unversioned text
    // would pass as up to date. Parsing comes first, so a text that fails to parse leaves the
    // record as it was.
    record.SetDataVersion(0);
    FillFromTree(record, tree);
}

std::string ToFileText(IPersistable& record)
{
    if (!record.SupportsOrreryJson()) {
        return ToObjectForm(record);
    }
    Json tree;
    tree[DATA_VERSION] = record.GetDataVersion();
    tree.update(ObjectParser::toJsonDictionary(record.Members(), ObjectParser::Form::Marked));
    return std::string(OrreryJSONPrefixString) + Engine::ToText(tree);
}

void FillFromFileText(IPersistable& record, std::string_view text)
{
    // The prefix decides the form: without it, even a record that supports Orrery JSON is read in
    // the object form.
    if (!record.SupportsOrreryJson() || !text.starts_with(OrreryJSONPrefixString)) {
        FillFromObjectForm(record, text);
        return;
    }
    // The prefix is not JSON and has to go first: newjson{"dataVersion":2} is parsed as
    // {"dataVersion":2}.
    Fill(record, Engine::ParseJson(text.substr(OrreryJSONPrefixString.size())), ObjectParser::Form::Marked);
    if (text.find("\"dataVersion\":") == std::string_view::npos) {
        record.SetDataVersion(0);
    }
}

} // namespace Tessarine::Persistence::RecordJson
