#pragma once

#include "engine/core/JsonFwd.h"
#include "engine/render/art/SvgSprites.h"

#include <map>

namespace StandIns {

/// Paints the ads' pictures, as "posters.json" lays them out from the game's own sprites and the texts of a language.
class PosterPainter {
public:
    /// The first folder holds that file and "strings/"; sprites are looked for anywhere below the second.
    PosterPainter(std::string postersDirectory, std::string artDirectory);

    /// The bytes of "NAME.png", or of "NAME.jpg", which is quicker and has no alpha. They are kept for the next time.
    /// Null for an unknown poster; English for an unknown language.
    const std::string* Paint(const std::string& fileName, const std::string& language);

private:
    /// One picture while it is painted.
    struct Easel;

    void PaintLayers(Easel& easel, const Engine::Json& layers);
    const Engine::SvgSprite& SpriteNamed(const std::string& name);

    std::string postersDirectory;
    std::string artDirectory;
    std::map<std::string, Engine::SvgSprite> sprites;
    /// By poster and file of strings.
    std::map<std::pair<std::string, std::string>, std::string> painted;
};

} // namespace StandIns
