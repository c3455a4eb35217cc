/*
 * Lays out text under various bounds and styles and checks its line count, size and fit, then
 * paints some of it into bitmaps to examine the pixels. Layouts are built once and measured or
 * rasterised afterwards, also from several threads at a time. The last tests go below that, to the
 * markup parser, and compare its plain text and the spans that refer to it.
 */
#include "engine/text/TextLayout.h"

#include "engine/render/art/Bitmap.h"
#include "engine/text/RichText.h"

#include <gmock/gmock.h>

#include <future>

namespace Engine {
namespace {

constexpr std::string_view SENTENCE = "Match three gems to clear them";

int CountPixels(const TextLayout& text, const std::function<bool(Color)>& accepts)
{
    const Bitmap bitmap = text.Rasterise(static_cast<int>(text.Size().x), static_cast<int>(text.Size().y));
    int count = 0;
    for (int y = 0; y < bitmap.Height(); ++y) {
        for (int x = 0; x < bitmap.Width(); ++x) {
            // Nearly opaque pixels alone are counted, so that the blended edges of glyphs do not
            // blur the colour test.
            count += bitmap.At(x, y).a > 0.9f && accepts(bitmap.At(x, y));
        }
    }
    return count;
}

TEST(TextLayoutTest, WrapsOnlyWhenNarrowerThanItsOwnWidth)
{
    const Vec2 natural = TextLayout(SENTENCE, {}, {}).BoxSize();
    // The exact natural width is the boundary case: a rounding error in the comparison would push
    // the last word onto a second line.
    EXPECT_EQ(TextLayout(SENTENCE, {}, {.width = natural.x}).LineCount(), 1);

    const TextLayout wrapped(SENTENCE, {}, {.width = natural.x * 0.7f});
    EXPECT_EQ(wrapped.LineCount(), 2);
    EXPECT_TRUE(wrapped.Fits());
    EXPECT_NEAR(wrapped.BoxSize().y, 2 * natural.y, 1);
    // The same width with wrapping off leaves one line that is too long, which has to be reported
    // as not fitting.
    EXPECT_FALSE(TextLayout(SENTENCE, {}, {.width = natural.x * 0.7f, .wrap = false}).Fits());
}

TEST(TextLayoutTest, ShrinksToTheLargestSizeThatFitsButNoFurtherThanAllowed)
{
    const TextBounds bounds{.width = 300, .height = 70, .minSize = 10};
    const TextLayout shrunk(SENTENCE, {}, bounds);
    EXPECT_TRUE(shrunk.Fits());
    // One size larger, with no minimum size to shrink to, must overflow the same box; this shows
    // that the shrunk size was not smaller than necessary.
    EXPECT_FALSE(TextLayout(SENTENCE, {.size = shrunk.FontSize() + 1}, {.width = 300, .height = 70}).Fits());

    const TextLayout cramped(SENTENCE, {}, {.width = 60, .height = 20, .minSize = 18});
    // Shrinking stops at minSize even though the text still overflows, so callers have to ask
    // Fits.
    EXPECT_EQ(cramped.FontSize(), 18);
    EXPECT_FALSE(cramped.Fits());
}

TEST(TextLayoutTest, ALongWordIsShrunkRatherThanBroken)
{
    // With a minSize the word may shrink until it fits on one line. Without one it is split in
    // two, and Fits then reports false although both parts have a place.
    EXPECT_EQ(TextLayout("Sternbildbelohnung", {}, {.width = 250, .minSize = 10}).LineCount(), 1);
    const TextLayout broken("Sternbildbelohnung", {}, {.width = 250});
    EXPECT_EQ(broken.LineCount(), 2);
    EXPECT_FALSE(broken.Fits());
}

TEST(TextLayoutTest, PaintsOutlineMarkupAndEmojiInTheirOwnColours)
{
    const auto isRed = [](Color color) { return color.r > 0.8f && color.g < 0.35f && color.b < 0.35f; };
    const TextStyle outlined{.outlineWidth = 3, .outlineColor = {1, 0, 0}};
    // Without rich the tags are ordinary characters in the default colour, so no pixel may turn
    // red.
    EXPECT_EQ(CountPixels(TextLayout("<color=red>Hi</color>", {}, {}), isRed), 0);
    EXPECT_GT(CountPixels(TextLayout("<color=red>Hi</color>", {.rich = true}, {}), isRed), 50);
    EXPECT_GT(CountPixels(TextLayout("Hi", outlined, {}), isRed), 50);
    EXPECT_GT(CountPixels(TextLayout("🍎", {}, {}), isRed), 50);
}

TEST(TextLayoutTest, FillsAPictureOfAnyScale)
{
    constexpr int CLEAR_RIM = 5;
    const TextLayout text(SENTENCE, {}, {});
    for (const float scale : {0.5f, 0.6f, 0.75f, 1.0f, 1.3f}) {
        const glm::ivec2 size = glm::round(text.Size() * scale);
        const Bitmap picture = text.Rasterise(size.x, size.y);
        int inkOnTheRight = 0;
        for (int y = 0; y < size.y; ++y) {
            // Looks down a single column near the right edge. Were the glyphs painted smaller than
            // the picture asks, that column would stay empty.
            inkOnTheRight += picture.At(size.x - CLEAR_RIM, y).a > 0.5f;
        }
        EXPECT_GT(inkOnTheRight, 0) << scale;
    }
}

TEST(TextLayoutTest, LooksTheSameWhenAnotherThreadPaintsIt)
{
    const TextStyle style{.size = 40, .rich = true, .outlineWidth = 3};
    const TextLayout text("<b>Three</b> in a row \U0001F352", style, {.width = 200});
    const auto paint = [&] { return text.Rasterise(200, 120); };
    std::vector<std::future<Bitmap>> others;
    for (int count = 0; count < 3; ++count) {
        // std::launch::async forces real threads; the default policy could put the painting off
        // until get() and run it on this one.
        others.push_back(std::async(std::launch::async, paint));
    }
    const Bitmap own = paint();
    for (std::future<Bitmap>& other : others) {
        EXPECT_TRUE(std::ranges::equal(other.get().Pixels(), own.Pixels()));
    }
}

TEST(TextLayoutTest, ReadsFromLeftToRightAfterANameInHebrew)
{
    // The first letter is Hebrew, which by the usual Unicode rule would make the whole paragraph
    // run from right to left. The end of the text at the right edge shows that it does not.
    const TextLayout text("שרה sent you a gift", {}, {});
    EXPECT_NEAR(text.EndOfText().x, text.BoxSize().x, 1);
}

TEST(TextLayoutTest, CopesWithEmptyAndMalformedText)
{
    const TextLayout empty("", {}, {});
    EXPECT_EQ(empty.InkArea().size, Vec2(0));
    // Empty text has no ink but keeps the height of a line.
    EXPECT_GT(empty.BoxSize().y, 0);
    // The byte FF never occurs in UTF-8, and C3 announces a second byte that does not follow; the
    // "a" must still take up room.
    EXPECT_GT(TextLayout("a\xFF\xC3", {}, {}).BoxSize().x, 0);
}

TEST(TextLayoutTest, EqualRequestsShareALayout)
{
    EXPECT_EQ(TextLayout::Get("12", {}), TextLayout::Get("12", {}));
    // A different colour alone is enough to get a different layout.
    EXPECT_NE(TextLayout::Get("12", {}), TextLayout::Get("12", {.color = Color::Black()}));
}

TEST(RichTextTest, WhatIsNotATagStaysInTheText)
{
    // Known tags vanish, even without a closing partner, and a line break tag becomes a newline.
    // Unknown names, unknown colours and sizes that cannot be read stay in the text as written.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"<b>a</b><br><i>b", "a\nb"},
        {"1 < 2 & <3 <b>x</b>", "1 < 2 & <3 x"},
        {"<Player></b>", "<Player></b>"},
        {"<color=mauve>a<size=-1>b<size=9em>", "<color=mauve>a<size=-1>b<size=9em>"},
    };
    for (const auto& [marked, plain] : cases) {
        EXPECT_EQ(RichText::Parse(marked, 40).plain, plain);
    }
}

TEST(RichTextTest, TagsNestAndAnOpenOneRunsToTheEnd)
{
    const RichText text = RichText::Parse("a<size=80>b<size=50%>c</size>d", 40);
    ASSERT_EQ(text.spans.size(), 2u);
    // Offsets count in the plain text "abcd". Size 80 over the base of 40 gives scale 2, and the
    // closing tag ends the inner span only, so the outer one runs on to 4.
    EXPECT_EQ(std::tuple(text.spans[0].begin, text.spans[0].end, text.spans[0].scale), std::tuple(1u, 4u, 2.0f));
    // The percentage is taken of the base size, not of the enclosing 80, hence 0.5 and not 1.
    EXPECT_EQ(std::tuple(text.spans[1].begin, text.spans[1].end, text.spans[1].scale), std::tuple(2u, 3u, 0.5f));
}

} // namespace
} // namespace Engine
