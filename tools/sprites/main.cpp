// Draws the sprites of SVG files side by side with their names, for artists to look at.

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/render/art/Bitmap.h"
#include "engine/render/art/SvgSprites.h"
#include "engine/text/TextLayout.h"

#include <CLI/CLI.hpp>

using namespace Engine;

namespace {

constexpr int MARGIN = 10;
constexpr int LABEL_HEIGHT = 36;
// Keeps room for the label when the cells are small: a cell of 32 still gets a column of 110, plus
// the margin.
constexpr int NARROWEST_COLUMN = 110;
constexpr int PAGE_WIDTH = 1400;

struct Options {
    std::vector<std::string> files;
    std::string output = "sprites.png";
    std::string match;
    std::string ground = "#1f4a55";
    int cell = 160;
};

std::vector<SvgSprite> ReadSprites(const Options& options)
{
    std::vector<SvgSprite> sprites;
    for (const std::string& file : options.files) {
        try {
            std::ranges::move(ReadSvgSprites(file, Files::Read(file).value_or("")), std::back_inserter(sprites));
        } catch (const std::runtime_error& failure) {
            // One bad file does not stop the others from being drawn, but the logged error makes
            // main return 1 at the end.
            Log::Error("{}: {}", file, failure.what());
        }
    }
    // Without --match the text to find is empty, which every name contains, so nothing is dropped.
    std::erase_if(sprites,
                  [&](const SvgSprite& sprite) { return sprite.name.find(options.match) == std::string::npos; });
    return sprites;
}

/// Draws the picture at a scale, around a point.
void Place(Bitmap& page, const Picture& picture, float scale, glm::ivec2 centre)
{
    // Rounding down could leave a thin picture with no pixels: 400 x 1 at a scale of 0.4 would
    // become 160 x 0. The lower limit of 1 makes that 160 x 1.
    const glm::ivec2 size = glm::max(glm::ivec2(picture.Size() * scale), 1);
    page.Paste(picture.Rasterise(size.x, size.y), centre - size / 2);
}

Bitmap DrawPage(const std::vector<SvgSprite>& sprites, int cell, Color ground)
{
    // The default cell of 160 gives columns 170 wide and rows 206 high, so 8 columns fit on a
    // page. Twenty sprites then need 3 rows, on a page of 1370 x 628.
    const glm::ivec2 pitch(std::max(cell, NARROWEST_COLUMN) + MARGIN, cell + LABEL_HEIGHT + MARGIN);
    const int count = static_cast<int>(sprites.size());
    // Needs at least one sprite, since the upper limit of a clamp must not be below the lower;
    // main returns before this when there are none.
    const int columns = std::clamp(PAGE_WIDTH / pitch.x, 1, count);
    Bitmap page(columns * pitch.x + MARGIN, (count + columns - 1) / columns * pitch.y + MARGIN);
    page.Fill(ground);

    const TextStyle style{.size = 13, .outlineWidth = 1};
    const TextBounds bounds{.width = static_cast<float>(pitch.x - MARGIN), .wrap = false, .minSize = 7};
    for (int index = 0; index < count; ++index) {
        const SvgSprite& sprite = sprites[index];
        const Vec2 size = sprite.picture->Size();
        // The middle of the column at the top of its cell. With the default cell, sprite 9 falls
        // in column 1 of row 1, at (255, 216).
        const glm::ivec2 top = glm::ivec2(index % columns, index / columns) * pitch + glm::ivec2(pitch.x / 2, MARGIN);
        // Scales the longer side to the cell, enlarging small sprites too: at 160, a sprite of 400
        // x 200 is drawn as 160 x 80.
        Place(page, *sprite.picture, static_cast<float>(cell) / std::max(size.x, size.y),
              top + glm::ivec2(0, cell / 2));
        const TextLayout label(fmt::format("{}\n{} x {}", sprite.name, size.x, size.y), style, bounds);
        Place(page, label, 1, top + glm::ivec2(0, cell + LABEL_HEIGHT / 2));
    }
    return page;
}

} // namespace

int main(int argc, char** argv)
{
    Options options;
    CLI::App parser("Writes a labelled contact sheet of the sprites in SVG files.");
    parser.add_option("files", options.files, "X.svg or X.sprites.svg")->required()->check(CLI::ExistingFile);
    parser.add_option("-o,--output", options.output, "The PNG file to write");
    parser.add_option("--match", options.match, "Only sprites whose names contain this");
    parser.add_option("--cell", options.cell, "Pixels for each sprite's longer side")->check(CLI::Range(8, 2048));
    parser.add_option("--ground", options.ground, "The colour behind them, as #rrggbb");
    CLI11_PARSE(parser, argc, argv);

    const std::vector<SvgSprite> sprites = ReadSprites(options);
    if (sprites.empty()) {
        Log::Error("there are no sprites to show");
        return 1;
    }
    const Bitmap page = DrawPage(sprites, options.cell, Color::FromHex(options.ground).value_or(Color::Black()));
    // The page is written even if some files failed, and the exit code then still reports the
    // failure.
    return Files::Write(options.output, page.EncodePng()) && Log::ErrorCount() == 0 ? 0 : 1;
}
