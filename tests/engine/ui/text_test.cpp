/*
 * Checks how a text component lays out its string: what happens when it doesn't fit, whether tags
 * are read, and where it ends. Each test sets one component repeatedly, so results kept from an
 * earlier string would show up as wrong ones.
 */
#include "engine/ui/text.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

TEST(Text, OverflowIsCutOrShrinks) {
  FrameLoop loop;
  Text& text = SceneObject::Make("name").Add<Text>();
  text.SetStyle({.size = 20});  // letters are 10 by 20 units
  text.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, {80, 20}});
  using enum TextOverflow;
  // The rectangle holds one line of eight letters. An overflowing text wraps and runs out below;
  // an ellipsis replaces the words that don't fit, or cuts within a single long word. Shrinking
  // ten letters to 80 units makes each 8 wide, which is size 16; eighteen letters would need less
  // than size 12, so shrinking stops there and the text is cut.
  const struct {
    TextOverflow overflow;
    const char *given, *firstLine;
    int size;
    bool overflows, truncated;
  } cases[] = {
      {Overflow, "Iron axe", "Iron axe", 20, false, false},
      {Overflow, "Iron sword", "Iron", 20, true, false},
      {Ellipsis, "Iron sword", "Iron…", 20, false, true},
      {Ellipsis, "Greatsword", "Greatsw…", 20, false, true},
      {Shrink, "Iron sword", "Iron sword", 16, false, false},
      {Shrink, "Iron sword forever", "Iron sword…", 12, false, true},
  };
  for (const auto& c : cases) {
    text.SetOverflow(c.overflow);
    text.SetText(c.given);
    EXPECT_EQ(text.Lines()[0].String(), c.firstLine);
    EXPECT_EQ(text.Lines()[0].letters[0].size, c.size) << c.given;
    EXPECT_EQ(text.Overflows(), c.overflows) << c.given;
    EXPECT_EQ(text.IsTruncated(), c.truncated) << c.given;
  }
}

TEST(Text, OnlyRichTextsHaveTags) {
  FrameLoop loop;
  Text& text = SceneObject::Make("name").Add<Text>();
  text.SetText("<b>Tom");
  EXPECT_EQ(text.Lines()[0].String(), "<b>Tom");
  // The choice belongs to the call and not to the component, so the next SetText shows tags as
  // letters again.
  text.SetRichText("<b>Tom");
  EXPECT_EQ(text.Lines()[0].String(), "Tom");
  text.SetText("<b>Tom");
  EXPECT_EQ(text.Lines()[0].String(), "<b>Tom") << "a list shows other players' texts in the place of the game's";
}

TEST(Text, EndIsThePositionOfTheNextLetter) {
  FrameLoop loop;
  Text& text = SceneObject::Make("name").Add<Text>();
  text.SetStyle({.size = 20});  // letters are 10 by 20 units; the text is centred
  text.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, {100, 60}});
  // Hebrew runs from right to left, but its numbers run from left to right.
  const std::pair<const char*, glm::vec2> cases[] = {
      {"", {50, 20}}, {"ab", {60, 20}}, {"ab\nc", {55, 10}}, {"\u05d0 \u05d1", {35, 20}}, {"\u05d0 1", {45, 20}}};
  for (const auto& [given, end] : cases) {
    text.SetText(given);
    EXPECT_EQ(text.End(), Rect(end.x, end.y, 0, 20)) << given;
  }
}

}  // namespace
}  // namespace engine
