#include "ui/texts/localize_format_text.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/text/localization.h"

namespace ui {
namespace {

TEST(LocalizeFormatText, InsertsValuesIntoTheLayoutsText) {
  engine::FrameLoop loop;
  const engine::TextsInTest texts(engine::TextTable{{"Shop/Stock", "{0:#,0} of {1}"}});
  auto& stock = engine::Build<LocalizeFormatText>({.layout = engine::Layout::Parse(R"({ "term": "Shop/Stock" })")});
  stock.TextFormat(1200, 1500);
  EXPECT_EQ(stock.String(), "1,200 of 1500");
  auto& plain = engine::Build<LocalizeFormatText>({.layout = engine::Layout::Parse(R"({ "text": "sold" })")});
  plain.TextFormat(1);
  EXPECT_EQ(plain.String(), "sold");
}

}  // namespace
}  // namespace ui
