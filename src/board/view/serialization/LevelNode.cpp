/*
 * Reads typed values from one JSON object of a level. The templates in the header fetch a key's
 * string through `Text` and pass it to the `Parse` overload that fits the requested type. Whatever
 * breaks the format ends in `Reject`, which throws with the key and the node's label; a
 * well-formed name that refers to nothing goes to `ReportUnknown` and is only logged. A node holds
 * a pointer to its JSON and a label, so copies are cheap but depend on the same document.
 */
#include "board/view/serialization/LevelNode.h"

#include "content/descriptors/Descriptors.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine::Serialization {

LevelNode::LevelNode(const Engine::Json& json, const std::string& place) : json(&json), label(place)
{
    if (!json.is_object()) {
        throw LevelFormatError(place + " is not a JSON object");
    }
    // A name makes a better label than a place, giving messages like "X" of the node "A1" is
    // missing. A name that is not a string is passed over here, and the place stays.
    if (const auto name = json.find("Name"); name != json.end() && name->is_string()) {
        label = fmt::format("the node \"{}\"", name->get_ref<const std::string&>());
    }
}

bool LevelNode::Has(std::string_view key) const
{
    return json->contains(key);
}

// Returns a reference into the document, not a copy. A bare 5 is rejected where "5" is accepted.
const std::string& LevelNode::Text(std::string_view key) const
{
    const auto value = json->find(key);
    if (value == json->end()) {
        Reject(key, "is missing");
    }
    if (!value->is_string()) {
        Reject(key, "is not written as a string");
    }
    return value->get_ref<const std::string&>();
}

// Empty only when the key is absent; a value that is not an object throws from the constructor.
std::optional<LevelNode> LevelNode::Embedded(std::string_view key) const
{
    return Has(key) ? std::optional(LevelNode(json->at(key), fmt::format("\"{}\" of {}", key, label))) : std::nullopt;
}

std::vector<LevelNode> LevelNode::Children() const
{
    std::vector<LevelNode> children;
    if (!Has("Children")) {
        return children;
    }
    if (!json->at("Children").is_array()) {
        Reject("Children", "is not an array");
    }
    for (const Engine::Json& child : json->at("Children")) {
        // The size before the insertion plus one numbers the children from 1, so the first is
        // labelled "child 1 of" its parent.
        children.emplace_back(child, fmt::format("child {} of {}", children.size() + 1, label));
    }
    return children;
}

Model::DescriptorArray LevelNode::Descriptors(std::string_view key) const
{
    Model::DescriptorArray descriptors;
    for (const std::string& name : Optional<std::vector<std::string>>(key, {})) {
        if (const Descriptor* descriptor = Tessarine::Descriptors::FromKey(name)) {
            descriptors.push_back(descriptor);
        } else {
            ReportUnknown(key, name);
        }
    }
    return descriptors;
}

void LevelNode::Reject(std::string_view key, std::string_view problem) const
{
    throw LevelFormatError(fmt::format("\"{}\" of {} {}", key, label, problem));
}

void LevelNode::ReportUnknown(std::string_view key, std::string_view name) const
{
    Engine::Log::Error("\"{}\" of {} names the unknown \"{}\"", key, label, name);
}

void LevelNode::Parse(std::string_view /*key*/, const std::string& text, std::string& value) const
{
    value = text;
}

void LevelNode::Parse(std::string_view key, const std::string& text, bool& value) const
{
    const std::optional<bool> parsed = Engine::Text::ParseBool(text);
    if (!parsed) {
        Reject(key, "is neither True nor False");
    }
    value = *parsed;
}

void LevelNode::Parse(std::string_view key, const std::string& text, int& value) const
{
    const std::optional<int> parsed = Engine::Numbers::ParseInt(text);
    if (!parsed) {
        Reject(key, "is not a whole number");
    }
    value = *parsed;
}

void LevelNode::Parse(std::string_view key, const std::string& text, float& value) const
{
    const std::optional<float> parsed = Engine::Numbers::ParseFloat(text);
    // Infinities and NaN must stop here: NaN fails both comparisons in `Distance` and would pass
    // as being within range.
    if (!parsed || !std::isfinite(*parsed)) {
        Reject(key, "is not a number");
    }
    value = *parsed;
}

void LevelNode::Parse(std::string_view key, const std::string& text, Engine::Vec3& value) const
{
    const std::vector<std::string> parts = Engine::Text::Split(text, ',');
    // Only a shortage is rejected. Of "1,2,3,4" the first three numbers are used.
    if (std::ssize(parts) < value.length()) {
        Reject(key, "has fewer than three numbers");
    }
    for (int axis = 0; axis < value.length(); ++axis) {
        Parse(key, parts[static_cast<std::size_t>(axis)], value[axis]);
    }
}

void LevelNode::Parse(std::string_view /*key*/, const std::string& text, std::vector<std::string>& values) const
{
    // Empty parts are dropped, so "a,,b" gives two names.
    values = Engine::Text::Split(text, ',', Engine::Text::Empties::Remove);
}

void LevelNode::Parse(std::string_view key, const std::string& text, std::vector<int>& values) const
{
    for (const std::string& part : Engine::Text::Split(text, ',', Engine::Text::Empties::Remove)) {
        // `emplace_back` appends a zero and returns a reference to it, which `Parse` then fills:
        // "4,,7" gives 4 and 7, and "4,x" throws.
        Parse(key, part, values.emplace_back());
    }
}

} // namespace Tessarine::Serialization
