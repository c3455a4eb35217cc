/*
 * Puts the JSON library's parser and writer behind three functions. Text is first scanned for its
 * nesting depth and only then parsed into a value. The variant that returns nothing runs the
 * throwing one and turns its exceptions into an empty result.
 */
#include "engine/core/Json.h"

#include <stdexcept>

namespace Engine {
namespace {

/// Copying and writing a value recurse, so text from outside must not nest without bound.
constexpr int MAX_DEPTH = 200;

void RejectDeepNesting(std::string_view text)
{
    int depth = 0;
    bool inString = false;
    for (size_t index = 0; index < text.size(); ++index) {
        const char character = text[index];
        if (character == '"') {
            inString = !inString;
        } else if (inString) {
            // Skips the character after a backslash, so an escaped quote does not end the string.
            index += character == '\\' ? 1 : 0;
        } else if (character == ']' || character == '}') {
            // Unbalanced brackets may take this below zero; the parser rejects them afterwards.
            --depth;
        } else if ((character == '[' || character == '{') && ++depth > MAX_DEPTH) {
            throw std::runtime_error("JSON is nested too deeply");
        }
    }
}

} // namespace

Json ParseJson(std::string_view text)
{
    RejectDeepNesting(text);
    return Json::parse(text);
}

std::optional<Json> TryParseJson(std::string_view text)
{
    try {
        return std::optional<Json>(std::in_place, ParseJson(text));
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

std::string ToText(const Json& value)
{
    // Invalid UTF-8 becomes a replacement character; the default handler would throw.
    return value.dump(-1, ' ', true, Json::error_handler_t::replace);
}

} // namespace Engine
