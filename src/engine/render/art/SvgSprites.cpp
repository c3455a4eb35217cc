/*
 * Turns the text of an SVG file into sprites, either one for the whole file or one for each public
 * symbol of a sheet. A first pass with GLib's markup parser collects attributes and checks ids, so
 * mistakes in them throw while the file is read. The pictures made then share a document that
 * keeps only its text until one of them is rasterised, which makes librsvg parse it. Resting a
 * picture drops that parsed form, and the next drawing parses the text again.
 */
#include "engine/render/art/SvgSprites.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/platform/CPointer.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/CairoCanvas.h"
#include "engine/render/art/Picture.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

namespace Engine {

namespace {

constexpr std::string_view SHEET_SUFFIX = ".sprites.svg";
/// The SVG renderer cannot draw a symbol as such, so a sheet is given one `<use>` of each, with this before its id.
constexpr std::string_view INSTANCE_PREFIX = "sprite-of-";

using Attributes = std::map<std::string, std::string, std::less<>>;

// Takes over the error and frees it once the message has been copied. Null is allowed.
std::string TakeMessage(GError* error)
{
    const CPointer<GError, g_error_free> owned(error);
    return error ? error->message : "unknown error";
}

/// The text of an SVG file, which is handed to the renderer when something of it is first drawn. Threads take turns.
class SvgDocument {
public:
    SvgDocument(std::string_view fileName, std::string text) : fileName(fileName), text(std::move(text)) {}

    /// Draws one element, or with an empty id all of them, into a viewport of that size.
    void Draw(cairo_t* context, const std::string& id, Vec2 size)
    {
        // Held through parsing and drawing, since all sprites of a sheet use the same handle and
        // another thread could otherwise unload it midway.
        const std::scoped_lock lock(mutex);
        // A document that cannot be parsed draws nothing, so the bitmap stays transparent.
        if (!Load()) {
            return;
        }
        const RsvgRectangle viewport{0.0, 0.0, size.x, size.y};
        GError* error = nullptr;
        if (!rsvg_handle_render_layer(handle.get(), context, id.empty() ? nullptr : id.c_str(), &viewport, &error)) {
            Log::Error("{}: cannot draw {}: {}", fileName, id, TakeMessage(error));
        }
    }

    /// Parsed, a document takes dozens of times the room of its text.
    void UnloadIfIdle()
    {
        // Only tries the lock: if a thread is drawing, the handle is in use and stays, and the
        // caller does not wait.
        if (const std::unique_lock lock(mutex, std::try_to_lock); lock) {
            handle.reset();
        }
    }

private:
    bool Load()
    {
        // Remembering the failure keeps a broken file from being parsed and logged again at every
        // drawing.
        if (!handle && !isBroken) {
            GError* error = nullptr;
            handle.reset(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
            isBroken = !handle;
            if (isBroken) {
                Log::Error("{}: {}", fileName, TakeMessage(error));
            }
        }
        return handle != nullptr;
    }

    // Guards the handle and the broken flag.
    std::mutex mutex;
    std::string fileName;
    std::string text;
    CPointer<RsvgHandle, g_object_unref> handle;
    bool isBroken = false;
};

/// A whole SVG document, or one symbol of a sheet.
class SvgPicture : public Picture {
public:
    SvgPicture(std::shared_ptr<SvgDocument> document, std::string elementId, Vec2 size, bool soft)
        : document(std::move(document)), elementId(std::move(elementId)), size(size), soft(soft)
    {
    }

    Kind PictureKind() const override { return soft ? Kind::SoftArt : Kind::Art; }
    Vec2 Size() const override { return size; }

    Bitmap Rasterise(int width, int height) const override
    {
        Bitmap bitmap(width, height);
        {
            const CairoCanvas canvas(bitmap);
            // Scales from the picture's units to pixels: a 100 by 50 picture asked for at 200 by
            // 100 is drawn at twice its size. The viewport below therefore stays in the picture's
            // units.
            cairo_scale(canvas.Context(), width / static_cast<double>(size.x), height / static_cast<double>(size.y));
            document->Draw(canvas.Context(), elementId, size);
        }
        return bitmap;
    }

    // The document is shared, so this unloads it for every sprite of the same sheet. They can
    // still be drawn, at the cost of another parse.
    void Rest() const override { document->UnloadIfIdle(); }

private:
    std::shared_ptr<SvgDocument> document;
    std::string elementId;
    Vec2 size;
    bool soft;
};

/// The elements of an SVG file that sprites are made from.
struct Outline {
    Attributes root;
    std::vector<Attributes> symbols;
    std::set<std::string> ids;
    std::set<std::string> referredIds;
    // Empty as long as no id has come up twice.
    std::string repeatedId;
};

// Sorts an attribute into ids defined and ids referred to. The ending "href" also covers
// "xlink:href", and "url(#glow)" yields "glow": five characters are skipped and the four before
// the bracket are taken.
void NoteIds(Outline& outline, std::string_view attribute, std::string_view value)
{
    constexpr std::string_view URL_START = "url(#";
    if (attribute == "id") {
        if (!outline.ids.emplace(value).second) {
            outline.repeatedId = value;
        }
    } else if (attribute.ends_with("href") && value.starts_with('#')) {
        outline.referredIds.emplace(value.substr(1));
    } else if (value.starts_with(URL_START)) {
        outline.referredIds.emplace(value.substr(URL_START.size(), value.find(')') - URL_START.size()));
    }
}

/// The SVG renderer would pass over these mistakes in silence.
void CheckIds(const Outline& outline)
{
    if (!outline.repeatedId.empty()) {
        throw std::runtime_error(fmt::format("two elements have the id \"{}\"", outline.repeatedId));
    }
    for (const std::string& id : outline.referredIds) {
        if (!outline.ids.contains(id)) {
            throw std::runtime_error(fmt::format("no element has the id \"{}\"", id));
        }
    }
}

// GLib calls this at each opening tag, with names and values as parallel arrays that end in null.
// Ids are noted for every element, but attributes are kept only for the root and the symbols.
void NoteElement(GMarkupParseContext*, const gchar* element, const gchar** names, const gchar** values, gpointer data,
                 GError**)
{
    auto& outline = *static_cast<Outline*>(data);
    for (int index = 0; names[index]; ++index) {
        NoteIds(outline, names[index], values[index]);
    }
    const std::string_view tag = element;
    // Once the root's attributes are stored, a nested svg element no longer counts as the root.
    const bool isRoot = tag == "svg" && outline.root.empty();
    if (!isRoot && tag != "symbol") {
        return;
    }
    Attributes& attributes = isRoot ? outline.root : outline.symbols.emplace_back();
    for (; *names; ++names, ++values) {
        attributes[*names] = *values;
    }
}

Outline ReadOutline(std::string_view text)
{
    Outline outline;
    const GMarkupParser callbacks{NoteElement, nullptr, nullptr, nullptr, nullptr};
    const CPointer<GMarkupParseContext, g_markup_parse_context_free> parser(
        g_markup_parse_context_new(&callbacks, GMarkupParseFlags{}, &outline, nullptr));
    GError* error = nullptr;
    // The second call finds elements left open at the end of the text. It is skipped if the first
    // fails, so the error is set only once.
    if (!g_markup_parse_context_parse(parser.get(), text.data(), std::ssize(text), &error) ||
        !g_markup_parse_context_end_parse(parser.get(), &error)) {
        throw std::runtime_error(TakeMessage(error));
    }
    // Also catches a file without any svg element, whose root attributes are empty.
    if (!outline.root.contains("xmlns")) {
        throw std::runtime_error("the root must be an <svg> element with an xmlns attribute");
    }
    // Has to wait for the whole text, because a reference may come before the element it names.
    CheckIds(outline);
    return outline;
}

/// Reads what one sprite's attributes say.
class SpriteAttributes {
public:
    SpriteAttributes(std::string name, Attributes own, const Attributes& inherited)
        : name(std::move(name)), attributes(std::move(own))
    {
        // Inserting leaves existing keys alone, so a symbol's own value wins: with data-ppu 50 on
        // the root and 100 on the symbol, 100 stays.
        attributes.insert(inherited.begin(), inherited.end());
    }

    SvgSprite MakeSprite(std::shared_ptr<SvgDocument> document, std::string elementId) const
    {
        const auto soft = attributes.find("data-soft");
        const bool isSoft = soft != attributes.end() && soft->second == "true";
        // Size and shape are read here, so a bad attribute throws at loading and not at the first
        // drawing.
        return {name, std::make_shared<SvgPicture>(std::move(document), std::move(elementId), Size(), isSoft), Shape()};
    }

private:
    Vec2 Size() const
    {
        const std::vector<float> box = Numbers("viewBox");
        if (box.size() != 4 || box[2] <= 0.0f || box[3] <= 0.0f) {
            Refuse("viewBox", "x, y and a positive width and height");
        }
        // Only the extent counts: "10 10 200 100" gives 200 by 100.
        return {box[2], box[3]};
    }

    SpriteShape Shape() const
    {
        // What is absent or blank keeps the default of the shape.
        SpriteShape shape{.border = Border()};
        if (const std::vector<float> pivot = Numbers("data-pivot"); !pivot.empty()) {
            if (pivot.size() != 2) {
                Refuse("data-pivot", "two numbers");
            }
            shape.pivot = {pivot[0], pivot[1]};
        }
        if (const std::vector<float> density = Numbers("data-ppu"); !density.empty()) {
            if (density.size() != 1 || density[0] <= 0.0f) {
                Refuse("data-ppu", "one positive number");
            }
            shape.pixelsPerUnit = density[0];
        }
        return shape;
    }

    SpriteBorder Border() const
    {
        const std::vector<float> sides = Numbers("data-border");
        // One number serves all four sides, and two alternate: "10 20" gives 10, 20, 10, 20. Three
        // are refused.
        switch (sides.size()) {
        case 0:
            return {};
        case 1:
            return {sides[0], sides[0], sides[0], sides[0]};
        case 2:
            return {sides[0], sides[1], sides[0], sides[1]};
        case 4:
            return {sides[0], sides[1], sides[2], sides[3]};
        default:
            Refuse("data-border", "one, two or four numbers");
        }
    }

    // Reads numbers parted by spaces or commas, so "0, 0 64 32" gives four. A missing attribute
    // gives none, and callers decide how many they accept.
    std::vector<float> Numbers(std::string_view attribute) const
    {
        std::vector<float> numbers;
        const auto found = attributes.find(attribute);
        std::string_view rest = found == attributes.end() ? std::string_view() : found->second;
        while (rest.find_first_not_of(" ,") != std::string_view::npos) {
            rest.remove_prefix(rest.find_first_not_of(" ,"));
            const auto [end, problem] = std::from_chars(rest.begin(), rest.end(), numbers.emplace_back());
            // In "12px" the 12 is read, then "px" fails and the whole attribute is refused. The
            // parser accepts "inf" and "nan", hence the second test.
            if (problem != std::errc() || !std::isfinite(numbers.back())) {
                Refuse(attribute, "numbers");
            }
            rest = {end, rest.end()};
        }
        return numbers;
    }

    [[noreturn]] void Refuse(std::string_view attribute, std::string_view expected) const
    {
        throw std::runtime_error(fmt::format("sprite \"{}\": {} must be {}", name, attribute, expected));
    }

    std::string name;
    Attributes attributes;
};

std::vector<SvgSprite> ReadSheet(std::string_view fileName, std::string_view text, Outline outline)
{
    // Symbols inherit the root's attributes, so a viewBox there would silently serve any symbol
    // that lacks one.
    if (outline.root.contains("viewBox") || outline.root.contains("width") || outline.root.contains("height")) {
        throw std::runtime_error("the root of a sheet takes no viewBox, width or height: each symbol has its own");
    }
    // Symbols whose id starts with an underscore become no sprites, but remain in the text for
    // others to refer to. A missing id is added as an empty one here and refused below.
    std::erase_if(outline.symbols, [](Attributes& symbol) { return symbol["id"].starts_with('_'); });

    std::string instances;
    for (Attributes& symbol : outline.symbols) {
        if (symbol["id"].empty()) {
            throw std::runtime_error("a symbol has no id");
        }
        // The markup parser has already decoded the id, so characters such as an ampersand must be
        // escaped again before it goes back into the text.
        const CPointer<gchar, g_free> id(g_markup_escape_text(symbol["id"].c_str(), -1));
        instances += fmt::format(R"(<use id="{0}{1}" href="#{1}"/>)", INSTANCE_PREFIX, id.get());
    }
    std::string extended(text);
    // The instances go just before the last closing svg tag, inside the root. If there is none,
    // the position found is the largest possible number and is cut to the length of the text.
    extended.insert(std::min(extended.rfind("</svg"), extended.size()), instances);
    const auto document = std::make_shared<SvgDocument>(fileName, std::move(extended));

    std::vector<SvgSprite> sprites;
    for (Attributes& symbol : outline.symbols) {
        // Copied first, because the next line moves the attributes away.
        const std::string name = symbol["id"];
        const SpriteAttributes attributes(name, std::move(symbol), outline.root);
        // The renderer expects an element's id with a leading "#", so "coin" is drawn as
        // "#sprite-of-coin".
        sprites.push_back(attributes.MakeSprite(document, fmt::format("#{}{}", INSTANCE_PREFIX, name)));
    }
    return sprites;
}

} // namespace

std::vector<SvgSprite> ReadSvgSprites(std::string_view fileName, std::string_view text)
{
    Outline outline = ReadOutline(text);
    if (fileName.ends_with(SHEET_SUFFIX)) {
        return ReadSheet(fileName, text, std::move(outline));
    }
    // A file that is no sheet is one sprite named after the file, with nothing to inherit. Its
    // empty element id makes the renderer draw the whole document.
    const SpriteAttributes attributes(Files::Stem(fileName), std::move(outline.root), {});
    return {attributes.MakeSprite(std::make_shared<SvgDocument>(fileName, std::string(text)), "")};
}

} // namespace Engine
