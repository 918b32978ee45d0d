#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "ui/styles/color_palette.h"
#include "ui/styles/font_size_switcher.h"
#include "ui/styles/ui_style.h"

namespace ui {
namespace {

using Mode = FontSizeRule::Mode;

class Styles : public testing::Test {
 protected:
  engine::FrameLoop loop;
  engine::Text& text = engine::SceneObject::Make("text").Add<engine::Text>();
};

TEST_F(Styles, FirstMatchingRuleSetsTheFontSize) {
  text.Rectangle().SetSize({240, 30});
  auto& switcher = text.Object().Add<FontSizeSwitcher>();
  const auto sizeOf = [&](const char* content) {
    text.SetText(content);
    loop.Step();
    return text.FontSize();
  };
  switcher.SetRules(24, {{Mode::Disabled, 0, 1}, {Mode::OverflowHorizontal, 0, 20}, {Mode::MinLength, 10, 18}});
  EXPECT_EQ(sizeOf("short"), 24);
  EXPECT_EQ(sizeOf("twelve chars"), 18);
  EXPECT_EQ(sizeOf("more than twenty chars"), 20);

  text.Rectangle().SetWidth(10);
  EXPECT_EQ(sizeOf("short"), 24);  // the earlier choice is kept
  switcher.SetRules(24, {{Mode::OverflowVertical, 0, 12}});
  EXPECT_EQ(sizeOf("short"), 12);
  switcher.SetRules(22, {});
  EXPECT_EQ(sizeOf("short"), 22);
}

TEST_F(Styles, AreAppliedByName) {
  const auto file = ParseStyleFile("Common", R"({ "styles": [
      { "category": "Text", "name": "Title", "components": [
          { "@type": "Text", "color": [1, 0, 0], "style": { "size": 32 } }, { "@type": "Image", "color": [0, 0, 0] } ] },
      { "category": "Text", "name": "Warning", "components": [{ "@type": "Text", "color": [1, 1, 0] }] } ] })");
  auto& title = text.Object().Add<UIStyleApplier>();
  auto& warning = text.Object().Add<UIStyleApplier>();
  title.SetStyle(file, "Text", "Title");
  warning.SetStyle(file, "Text", "Warning");
  text.SetText("kept");

  title.Apply();
  EXPECT_EQ(text.FontSize(), 32);
  EXPECT_EQ(text.Color(), (engine::Color{1, 1, 0, 1}));
  EXPECT_EQ(text.String(), "kept");

  const engine::LogCapture log;
  title.SetStyle(file, "Text", "");
  title.Apply();
  EXPECT_TRUE(log.Entries().empty());
  title.SetStyle(file, "Text", "Subtitle");
  title.Apply();
  EXPECT_TRUE(log.Contains("Style is not found. (File: Common, Id: Text/Subtitle)"));
}

TEST_F(Styles, FailingStyleDoesntBlockTheNext) {
  const auto file = ParseStyleFile("Common", R"({ "styles": [
      { "category": "Text", "name": "Broken", "components": [{ "@type": "Text", "nonsense": 1 }] },
      { "category": "Text", "name": "Title", "components": [{ "@type": "Text", "style": { "size": 32 } }] } ] })");
  auto& applier = text.Object().Add<UIStyleApplier>();
  applier.SetStyle(file, "Text", "Broken");
  EXPECT_THROW(applier.Apply(), engine::FormatError);
  applier.SetStyle(file, "Text", "Title");
  applier.Apply();
  EXPECT_EQ(text.FontSize(), 32);
}

TEST(MedalColor, OnlyFirstThreePlacesHaveMedals) {
  for (const uint32_t medal : {1, 2, 3}) EXPECT_NE(MedalColor(medal), MedalColor(4)) << medal;
  EXPECT_EQ(MedalColor(0), MedalColor(4)) << "no place";
}

}  // namespace
}  // namespace ui
