/*
 * Checks how text is shaped, measured and broken into lines, by the order of the letters behind
 * the glyphs and by widths that are compared with each other rather than with fixed numbers.
 */
#include "engine/drawing/font.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

struct FontTest : testing::Test {
  // Returns the visible order of the letters, as indices in reading order.
  static std::vector<size_t> Order(std::string_view text) {
    const TextLine line = BreakLines(text, {.size = 100})[0];
    std::vector<const ShapedGlyph*> glyphs;
    for (const ShapedGlyph& glyph : line.glyphs) glyphs.push_back(&glyph);
    // A stable sort keeps glyphs at the same place in the order in which the line holds them.
    std::ranges::stable_sort(glyphs, {}, [](const ShapedGlyph* glyph) { return glyph->place.x; });
    std::vector<size_t> order;
    for (const ShapedGlyph* const glyph : glyphs) order.push_back(glyph->letter);
    return order;
  }
  static float Width(std::string_view text, const std::string& font = {}) {
    return MeasureText(text, {.font = font, .size = 100}).x;
  }

  const ScreenFont font;
};

TEST_F(FontTest, HebrewRunsFromRightToLeft) {
  EXPECT_THAT(Order("ab"), ElementsAre(0, 1));
  // The digits keep their own order within the right-to-left text: 3 and 4 come first, then the
  // space and the Hebrew letters backwards.
  EXPECT_THAT(Order("אב 12"), ElementsAre(3, 4, 2, 1, 0));
  EXPECT_THAT(Order("a אב c"), ElementsAre(0, 1, 3, 2, 4, 5));
}

// Indices count characters, not bytes: the mark is 1 and gets no glyph of its own.
TEST_F(FontTest, KanaShareAGlyphWithTheirVoiceMarks) { EXPECT_THAT(Order("か\u3099き"), ElementsAre(0, 2)); }

TEST_F(FontTest, LettersAreJoinedAndKerned) {
  EXPECT_LT(Width("ببب"), 3 * Width("ب") * 0.9f) << "joined letters are narrower";
  EXPECT_EQ(Width("e\u0301"), Width("é"));
  EXPECT_EQ(Width("ที่"), Width("ท")) << "marks stand over their letter";
  EXPECT_LT(Width("AV", "title"), Width("A", "title") + Width("V", "title") - 1);
  EXPECT_EQ(Width("👩\u200d🚀"), Width("👩")) << "one picture for a joined sequence";
}

TEST_F(FontTest, NoLineBeginsWithACombiningMark) {
  for (const TextLine& line : BreakLines("e\u0301e\u0301e\u0301", {.size = 20}, 5)) EXPECT_EQ(line.String(), "e\u0301");
}

TEST_F(FontTest, MissingCharactersShowABox) {
  EXPECT_GT(Width("\U000e0fff\uffff"), 0);
  EXPECT_GT(Width("\U0010fffd"), 0);
}

}  // namespace
}  // namespace engine
