#include "ui/texts/copy_input_field_value_to_text.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"

namespace ui {
namespace {

TEST(CopyInputFieldValueToText, FollowsTheField) {
  engine::FrameLoop loop;
  engine::RegisterComponents<CopyInputFieldValueToText>();
  auto& field = engine::Build<engine::InputField>(
      {.layout =
           engine::Layout::Parse(R"({ "text": "old", "@components": [{ "@type": "CopyInputFieldValueToText" }] })")});
  const auto& copy = *field.Object().Get<CopyInputFieldValueToText>();
  EXPECT_EQ(engine::Part<engine::Text>(copy, "target").String(), "old");
  field.SetText("new");
  EXPECT_EQ(engine::Part<engine::Text>(copy, "target").String(), "new");
}

}  // namespace
}  // namespace ui
