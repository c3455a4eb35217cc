#include "standins/server/services/ads/PosterPainter.h"

#include "engine/core/Json.h"
#include "engine/io/Files.h"
#include "engine/render/art/Bitmap.h"
#include "engine/text/TextLayout.h"
#include "standins/server/Strings.h"

namespace StandIns {

namespace Files = Engine::Files;
using Engine::Bitmap;
using Engine::Json;
using Engine::Vec2;

struct PosterPainter::Easel {
    Bitmap bitmap;
    const Json& styles;
    const Json& parts;
    Json strings;
};

namespace {

/// Pixels to a unit of the 1080x1920 design.
constexpr float SCALE = 0.75f;
constexpr float SMALLEST_SHARE_OF_FONT_SIZE = 0.5f;

Json ReadJson(const std::string& path)
{
    return Engine::ParseJson(Files::Read(path).value_or("{}"));
}

Vec2 PairOf(const Json& pair)
{
    return {pair.at(0).get<float>(), pair.at(1).get<float>()};
}

glm::ivec2 Pixels(Vec2 units)
{
    return glm::round(units * SCALE);
}

Bitmap Rasterised(const Engine::Picture& picture, Vec2 size)
{
    return picture.Rasterise(Pixels(size).x, Pixels(size).y);
}

/// Where a pixel of a stretched line comes from, when its two rims keep their width.
int SourceOf(int position, int length, int sourceLength, glm::ivec2 rims)
{
    if (position < rims.x) {
        return position;
    }
    if (position >= length - rims.y) {
        return sourceLength - (length - position);
    }
    const int middle = std::max(0, sourceLength - rims.x - rims.y);
    return std::min(sourceLength - 1, rims.x + (position - rims.x) * middle / (length - rims.x - rims.y));
}

Bitmap NineSliced(const Engine::SvgSprite& sprite, Vec2 size)
{
    const Engine::SpriteBorder& border = sprite.shape.border;
    const Bitmap source = Rasterised(*sprite.picture, sprite.picture->Size());
    const glm::ivec2 sides = Pixels({border.left, border.right});
    Bitmap sliced(Pixels(size).x, Pixels(size).y);
    auto target = sliced.Pixels().begin();
    for (int y = 0; y < sliced.Height(); ++y) {
        const int row = SourceOf(y, sliced.Height(), source.Height(), Pixels({border.top, border.bottom}));
        for (int x = 0; x < sliced.Width(); ++x) {
            const int column = SourceOf(x, sliced.Width(), source.Width(), sides);
            *target++ = source.Pixels()[static_cast<std::size_t>(row * source.Width() + column)];
        }
    }
    return sliced;
}

void PaintSprite(Bitmap& poster, const Engine::SvgSprite& sprite, Vec2 middle, Vec2 size)
{
    const bool isSliced = sprite.shape.border != Engine::SpriteBorder();
    poster.Paste(isSliced ? NineSliced(sprite, size) : Rasterised(*sprite.picture, size), Pixels(middle - size / 2.0f));
    sprite.picture->Rest();
}

Engine::TextStyle StyleOf(const Json& style)
{
    const auto color = [&](const char* key) { return Engine::Color::FromHex(style.value(key, "")); };
    const float outline = style.value("outlineWidth", 0.0f);
    const Engine::Color edge = color("outlineColor").value_or(Engine::Color::Black());
    return {
        .size = style.at("fontSize"),
        .color = color("color").value_or(Engine::Color{1, 1, 1, 1}),
        .bottomColor = color("bottomColor"),
        .outlineWidth = outline,
        .outlineColor = edge,
        .shadowOffset = {0, -outline},
        .shadowColor = edge,
    };
}

void PaintText(Bitmap& poster, const std::string& text, const Engine::TextStyle& style, Vec2 middle, Vec2 size)
{
    const Engine::TextBounds bounds{
        .width = size.x, .height = size.y, .minSize = style.size * SMALLEST_SHARE_OF_FONT_SIZE};
    const Engine::TextLayout layout(text, style, bounds);
    const Engine::Rect ink = layout.InkArea();
    const Vec2 corner = middle - layout.BoxSize() / 2.0f + Vec2(ink.min.x, -ink.Max().y);
    poster.Paste(Rasterised(layout, layout.Size()), Pixels(corner));
}

} // namespace

PosterPainter::PosterPainter(std::string postersDirectory, std::string artDirectory)
    : postersDirectory(std::move(postersDirectory)), artDirectory(std::move(artDirectory))
{
}

const std::string* PosterPainter::Paint(const std::string& fileName, const std::string& language)
{
    const std::pair key(fileName, StringsFileFor(postersDirectory, language));
    if (const auto found = painted.find(key); found != painted.end()) {
        return &found->second;
    }
    const std::string name = Files::Stem(fileName);
    const Json file = ReadJson(Files::Combine(postersDirectory, "posters.json"));
    const Json poster = file.at("posters").value(name, Json());
    const bool isJpeg = fileName == name + ".jpg";
    if (poster.is_null() || (!isJpeg && fileName != name + ".png")) {
        return nullptr;
    }
    const glm::ivec2 size = Pixels(PairOf(poster.at("size")));
    Easel easel{Bitmap(size.x, size.y), file.at("styles"), file.at("parts"), ReadJson(key.second)};
    PaintLayers(easel, poster.at("layers"));
    return &(painted[key] = isJpeg ? easel.bitmap.EncodeJpeg() : easel.bitmap.EncodePng(Bitmap::Alpha::Keep));
}

void PosterPainter::PaintLayers(Easel& easel, const Json& layers)
{
    for (const Json& layer : layers) {
        if (layer.is_string()) {
            PaintLayers(easel, easel.parts.at(layer.get<std::string>()));
            continue;
        }
        const Vec2 middle = PairOf(layer.at("at"));
        const Vec2 size = PairOf(layer.at("size"));
        if (layer.contains("sprite")) {
            PaintSprite(easel.bitmap, SpriteNamed(layer.at("sprite")), middle, size);
        } else {
            const std::string id = layer.at("text");
            const Json& style = easel.styles.at(layer.at("style").get<std::string>());
            PaintText(easel.bitmap, easel.strings.value(id, id), StyleOf(style), middle, size);
        }
    }
}

const Engine::SvgSprite& PosterPainter::SpriteNamed(const std::string& name)
{
    if (sprites.empty()) {
        for (const std::string& path : Files::ListRecursive(artDirectory)) {
            if (!path.ends_with(".svg")) {
                continue;
            }
            for (const Engine::SvgSprite& sprite : Engine::ReadSvgSprites(path, Files::Read(path).value_or(""))) {
                sprites.emplace(sprite.name, sprite);
            }
        }
    }
    if (!sprites.contains(name)) {
        throw std::runtime_error("there is no sprite " + name);
    }
    return sprites.at(name);
}

} // namespace StandIns
