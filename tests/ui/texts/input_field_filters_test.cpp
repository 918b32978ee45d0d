#include "ui/texts/input_field_filters.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/input_field.h"

namespace ui {
namespace {

using engine::InputField;

template <class TFilter>
std::string Filtered(const char* text) {
  engine::RegisterComponents<InputField>();
  auto& filter =
      engine::Build<TFilter>({.layout = engine::Layout::Parse(R"({ "@components": [{ "@type": "InputField" }] })")});
  filter.Object().template Get<InputField>()->SetText(text);
  return filter.Object().template Get<InputField>()->String();
}

TEST(InputFieldFilters, RemoveForbiddenCharacters) {
  engine::FrameLoop loop;
  EXPECT_EQ(Filtered<RemoveRichTextTagFromInputField>("<b>a</b> <//i>b<<b>i><u>c"), "a b<u>c");
  EXPECT_EQ(Filtered<RemoveWhitespaceFromInputField>(" a\tb\n\u3000\u00fc "), "ab\u00fc");
}

}  // namespace
}  // namespace ui
