/*
 * Turns marked-up text into plain text and a list of spans whose byte positions count in that
 * plain text. Parse walks the input from the front and hands what lies between a '<' and the next
 * '>' to ApplyTag. If that accepts the tag, the whole tag is skipped; if not, the '<' is copied as
 * an ordinary character and the walk goes on behind it. Opening tags add a span with an open end,
 * and closing tags search the list for one to end.
 */
#include "engine/text/RichText.h"

#include <array>
#include <charconv>
#include <optional>

namespace Engine {

namespace {

using Span = RichText::Span;

// With a base size of 40, `size=1000` would give a factor of 25 and is held to 10.
constexpr float LARGEST_SCALE = 10;

template <class Value, std::size_t Count>
std::optional<Value> LookUp(const std::array<std::pair<std::string_view, Value>, Count>& table, std::string_view name)
{
    const auto found = std::ranges::find(table, name, &std::pair<std::string_view, Value>::first);
    return found == table.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Span::Kind> KindOf(std::string_view name)
{
    static constexpr std::array<std::pair<std::string_view, Span::Kind>, 6> KINDS{{
        {"b", Span::Kind::Bold},
        {"i", Span::Kind::Italic},
        {"u", Span::Kind::Underline},
        {"s", Span::Kind::Strike},
        {"color", Span::Kind::Color},
        {"size", Span::Kind::Size},
    }};
    return LookUp(KINDS, name);
}

std::optional<Color> ColorOf(std::string_view value)
{
    static constexpr std::array<std::pair<std::string_view, Color>, 8> NAMED{{
        {"white", {1, 1, 1}},
        {"black", {0, 0, 0}},
        {"red", {1, 0, 0}},
        {"green", {0, 0.5f, 0}},
        {"blue", {0, 0, 1}},
        {"yellow", {1, 1, 0}},
        {"orange", {1, 0.65f, 0}},
        {"purple", {0.5f, 0, 0.5f}},
    }};
    return value.starts_with('#') ? Color::FromHex(value) : LookUp(NAMED, value);
}

std::optional<float> ScaleOf(std::string_view value, float baseSize)
{
    float number = 0;
    const auto [end, problem] = std::from_chars(value.begin(), value.end(), number);
    const std::string_view unit(end, value.end());
    // Written as `!(number > 0)` so that NaN, which from_chars can read, is turned away too.
    if (problem != std::errc() || !(number > 0) || !(unit.empty() || unit == "%")) {
        return std::nullopt;
    }
    // With a base size of 40, "60" gives 1.5 and "60%" gives 0.6.
    return std::min(number / (unit.empty() ? baseSize : 100), LARGEST_SCALE);
}

std::optional<Span> OpeningOf(std::string_view tag, float baseSize)
{
    const std::size_t equals = tag.find('=');
    const std::optional<Span::Kind> kind = KindOf(tag.substr(0, equals));
    // A missing value stays empty, which neither ColorOf nor ScaleOf accepts, so a bare `<color>`
    // remains in the text.
    std::string_view value = equals == std::string_view::npos ? std::string_view() : tag.substr(equals + 1);
    if (value.size() >= 2 && value.starts_with('"') && value.ends_with('"')) {
        value = value.substr(1, value.size() - 2);
    }
    if (kind == Span::Kind::Color) {
        const std::optional<Color> color = ColorOf(value);
        return color ? std::optional(Span{*kind, *color}) : std::nullopt;
    }
    if (kind == Span::Kind::Size) {
        const std::optional<float> scale = ScaleOf(value, baseSize);
        return scale ? std::optional(Span{*kind, {}, *scale}) : std::nullopt;
    }
    return kind ? std::optional(Span{*kind, {}}) : std::nullopt;
}

bool CloseSpan(RichText& text, std::optional<Span::Kind> kind)
{
    const auto isOpen = [&](const Span& span) { return span.kind == kind && span.end == std::string::npos; };
    // Searching from the back closes the innermost open span of the kind. Tags may therefore
    // overlap, as in `<b><i></b></i>`. An unknown name gives an empty kind, which matches no span.
    const auto span = std::find_if(text.spans.rbegin(), text.spans.rend(), isOpen);
    if (span == text.spans.rend()) {
        return false;
    }
    span->end = text.plain.size();
    return true;
}

/// False when what stood between the brackets is not a tag.
bool ApplyTag(RichText& text, std::string_view tag, float baseSize)
{
    if (tag == "br") {
        text.plain += '\n';
        return true;
    }
    if (tag.starts_with('/')) {
        return CloseSpan(text, KindOf(tag.substr(1)));
    }
    std::optional<Span> span = OpeningOf(tag, baseSize);
    if (span) {
        span->begin = text.plain.size();
        text.spans.push_back(*span);
    }
    return span.has_value();
}

} // namespace

RichText RichText::Parse(std::string_view marked, float baseSize)
{
    RichText text;
    while (!marked.empty()) {
        // In "<<b>" the first try sees the tag "<b" and fails, so one '<' is copied; the second
        // try then finds "b".
        const std::size_t close = marked.front() == '<' ? marked.find('>') : std::string_view::npos;
        if (close != std::string_view::npos && ApplyTag(text, marked.substr(1, close - 1), baseSize)) {
            marked.remove_prefix(close + 1);
        } else {
            text.plain += marked.front();
            marked.remove_prefix(1);
        }
    }
    for (Span& span : text.spans) {
        span.end = std::min(span.end, text.plain.size());
    }
    return text;
}

} // namespace Engine
