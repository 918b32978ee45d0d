// Parses texts with tags, such as announcements.

#include "engine/ui/text_metrics.h"
#include "support/fuzzer.h"

// Measures each text at the widths 0 and 60 and without wrapping, so the same tags meet different
// line breaks.
std::vector<std::string> fuzz::Seeds() {
  return {"<b>bold <i>and</i></b> <size=40>large</size>\n<color=#ff8000>orange</color> a < b",
          "日本語のテキスト、かな。 é 😀"};
}

void fuzz::Feed(std::string_view input) {
  for (const float width : {0.f, 60.f, engine::kNoWrap}) engine::MeasureText(input, {.richText = true}, width);
}
