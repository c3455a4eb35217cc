/*
 * Reads sprites from SVG text and textures from encoded pictures, then compares sizes, attributes
 * and single pixels. The SVG tests rasterise at twice the size of the view box, so a pixel's place
 * is twice its distance from the box's corner. The failing cases check that an SVG mistake throws
 * with a helpful message, while a bad texture merely yields nothing.
 */
#include "engine/render/Texture.h"
#include "engine/render/art/SvgSprites.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

// Wraps the symbols in a root element whose data-ppu of 50 applies to those that give none of
// their own.
std::string Sheet(std::string_view body)
{
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" data-ppu="50">{}</svg>)", body);
}

TEST(SvgSpritesTest, SymbolsShareAndRecolourEachOther)
{
    const auto sprites = ReadSvgSprites("gems.sprites.svg", Sheet(R"(
        <symbol id="_half" viewBox="0 0 20 10"><rect width="10" height="10" fill="currentColor"/></symbol>
        <symbol id="Red" viewBox="0 0 20 10" data-border="1 2 3 4" data-pivot="0 1">
            <use href="#_half" color="red"/>
        </symbol>
        <symbol id="Blue" viewBox="-10 -5 20 10" data-ppu="10"><rect width="10" height="5" fill="blue"/></symbol>)"));

    // Three symbols make two sprites: the one whose name begins with an underscore serves only as
    // a part for others.
    ASSERT_EQ(sprites.size(), 2u);
    EXPECT_EQ(sprites[0].name, "Red");
    EXPECT_EQ(sprites[0].picture->Size(), Vec2(20, 10));
    EXPECT_EQ(sprites[0].shape.border, (SpriteBorder{1, 2, 3, 4}));
    EXPECT_EQ(sprites[0].shape.pivot, Vec2(0, 1));
    EXPECT_EQ(sprites[0].shape.pixelsPerUnit, 50);
    EXPECT_EQ(sprites[1].shape.pixelsPerUnit, 10);

    const Bitmap red = sprites[0].picture->Rasterise(40, 20);
    // The part is 10 of 20 units wide, so it fills pixels 0 to 19 of 40. Its currentColor becomes
    // the red given where it is used.
    EXPECT_EQ(red.At(19, 19), (Color{1, 0, 0}));
    EXPECT_EQ(red.At(20, 19), Color::Clear());
    const Bitmap blue = sprites[1].picture->Rasterise(40, 20);
    // The view box begins at (-10, -5), so the origin lies at pixel (20, 10), where the blue
    // starts.
    EXPECT_EQ(blue.At(20, 10), (Color{0, 0, 1}));
    EXPECT_EQ(blue.At(19, 9), Color::Clear());
}

TEST(SvgSpritesTest, ASingleFileIsOneSpriteOfItsName)
{
    const auto sprites = ReadSvgSprites("art/Sun.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 2">
        <rect x="2" width="2" height="2" fill="red"/></svg>)");
    ASSERT_EQ(sprites.size(), 1u);
    EXPECT_EQ(sprites[0].name, "Sun");
    // The rectangle covers units 2 to 4, which are pixels 4 to 7 at this size.
    EXPECT_EQ(sprites[0].picture->Rasterise(8, 4).At(7, 3), (Color{1, 0, 0}));
}

TEST(SvgSpritesTest, MistakesAreNamed)
{
    const std::pair<std::string, std::string> cases[] = {
        {Sheet("<symbol>"), "line 1"},
        {"<svg/>", "xmlns"},
        {Sheet(R"(<symbol id="A"/>)"), R"("A": viewBox)"},
        {Sheet(R"(<symbol id="A" viewBox="0 0 1 1" data-border="1 2 3"/>)"), "data-border"},
        {Sheet(R"(<symbol id="A" viewBox="0 0 1 1" data-pivot="top"/>)"), "data-pivot"},
        {Sheet(R"x(<rect fill="url(#shine)"/>)x"), R"(no element has the id "shine")"},
        {Sheet(R"(<g id="a"/><g id="a"/>)"), R"(two elements have the id "a")"},
    };
    // Pairs a faulty text with a fragment that the message must contain, so the wording around it
    // may change.
    for (const auto& [text, message] : cases) {
        EXPECT_THAT([&text = text] { ReadSvgSprites("x.sprites.svg", text); },
                    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(message)));
    }
}

TEST(TextureTest, DecodesWhatWasEncodedWithRowZeroAtTheBottom)
{
    Bitmap bitmap(3, 2);
    bitmap.Set(2, 1, {0, 1, 0});
    const auto texture = Texture::Decode(bitmap.EncodePng());
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Size(), Vec2(3, 2));
    // A bitmap counts its rows from the top and a texture from the bottom, so row 1 of 2 comes
    // back as row 0.
    EXPECT_EQ(texture->GetPixel(2, 0), (Color{0, 1, 0}));
}

TEST(TextureTest, RefusesWhatIsNotAWholePictureOfSaneSize)
{
    const std::string png = Bitmap(64, 64).EncodePng();
    // Covers empty input, other content, a PNG cut off after 30 bytes, and a whole PNG that is too
    // wide at 5000 pixels.
    for (const std::string& bytes : {std::string(), std::string("<html>"), std::string("\xFF\xD8 no"),
                                     png.substr(0, 30), Bitmap(5000, 1).EncodePng()}) {
        EXPECT_FALSE(Texture::Decode(bytes));
    }
}

} // namespace
} // namespace Engine
