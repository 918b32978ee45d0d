#include "ui/texts/label.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/text/localization.h"

namespace ui {
namespace {

TEST(Label, TakesValues) {
  engine::FrameLoop loop;
  const engine::TextsInTest texts(engine::TextTable{{"Shop/Left", "{0} of {1}"}});
  auto& label = engine::Build<Label>({.layout = engine::Layout::Parse(R"({ "term": "Shop/Left" })")});
  label.TextFormat(3, 5);
  EXPECT_EQ(label.String(), "3 of 5");
}

}  // namespace
}  // namespace ui
