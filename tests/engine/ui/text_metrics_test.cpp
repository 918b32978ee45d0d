#include "engine/ui/text_metrics.h"

#include <gmock/gmock.h>

#include <chrono>

#include "engine/ui/rich_text.h"

namespace engine {
namespace {

// A style of size 20, in which every character is 10 units wide and every line 20 units high.
TextStyle Plain(bool richText = true) { return {.size = 20, .richText = richText}; }

std::vector<std::string> Lines(std::string_view text, float width) {
  std::vector<std::string> lines;
  for (const auto& line : BreakLines(text, Plain(), width)) lines.push_back(line.String());
  return lines;
}

TEST(TextMetrics, BreaksLinesBetweenWords) {
  using Texts = std::vector<std::string>;
  struct {
    const char* text;
    float width;
    Texts lines;
  } cases[] = {
      {"", 50, {""}},
      {"one two", 70, {"one two"}},
      {"one two", 60, {"one", "two"}},
      {"one two three", 75, {"one two", "three"}},
      {"a bcdefgh", 40, {"a", "bcde", "fgh"}},
      {"one\n\ntwo", 100, {"one", "", "two"}},
      {"one ", 30, {"one "}},
      {"<b>one</b> two", 60, {"one", "two"}},
      {"a < b > c", 100, {"a < b > c"}},
      {"1 <<b>2</b>", 100, {"1 <2"}},
      {"well-known", 70, {"well-", "known"}},
      {"日本語。です", 30, {"日本", "語。", "です"}},  // no line begins with a full stop
      {"a <size=40>bc</size>", 50, {"a", "bc"}},
      {"wide", 5, {"w", "i", "d", "e"}},
      {"100,000 dodos", 50, {"100,000", "dodos"}},  // numbers aren't divided
      // The last line gets a second word, unless it doesn't fit or the line before has only one.
      {"one two three four", 130, {"one two", "three four"}},
      {"one two three", 70, {"one two", "three"}},
      {"seventeen", 80, {"seventee", "n"}},
  };
  for (const auto& c : cases) EXPECT_EQ(Lines(c.text, c.width), c.lines) << c.text;
}

// Names and posts of other players may contain any number of unclosed tags.
TEST(RichText, UnclosedTagsDontSlowDownParsing) {
  std::string text = "<b>1<size=40><color=red>2</b>3</color>4</size>5";
  const std::vector<std::pair<FontStyle, int>> looks = {
      {FontStyle::Bold, 20}, {FontStyle::Bold, 40}, {FontStyle::Normal, 40}, {FontStyle::Normal, 40}, {{}, 20}};
  const auto letters = ParseRichText(text, Plain());
  ASSERT_EQ(letters.size(), looks.size());
  for (size_t i = 0; i < looks.size(); ++i) EXPECT_EQ(std::pair(letters[i].style, letters[i].size), looks[i]) << i;
  EXPECT_TRUE(letters[2].color && !letters[3].color);

  for (int i = 0; i < 100'000; ++i) text += i % 2 == 0 ? "<b>" : "<i>";
  for (int i = 0; i < 100'000; ++i) text += "</b>";
  const auto start = std::chrono::steady_clock::now();
  ParseRichText(text, Plain());
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

TEST(TextMetrics, MeasuresVisibleLettersOnly) {
  EXPECT_EQ(MeasureText("", Plain()), glm::vec2(0, 0));
  EXPECT_EQ(MeasureText("<color=#FF0000>Gr\u00fc\u00dfe</color>", Plain()), glm::vec2(50, 20));
  EXPECT_EQ(MeasureText("<b>", Plain(false)), glm::vec2(30, 20));
  EXPECT_EQ(MeasureText("a < b", Plain()), glm::vec2(50, 20));
  auto spaced = Plain();
  spaced.lineSpacing = 1.5f;
  EXPECT_EQ(MeasureText("one two", spaced, 40), glm::vec2(30, 60));
}

}  // namespace
}  // namespace engine
