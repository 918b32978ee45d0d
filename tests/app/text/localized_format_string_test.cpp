#include "app/text/localized_format_string.h"

#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/text/localization.h"

namespace app {
namespace {

// These terms exist in this test only, so they aren't marked with Term(…), which requires a text.
LocalizedFormatString Made(const std::string& term, std::vector<engine::FormatValue> args = {}) {
  return LocalizedFormatString(term, std::move(args));
}

TEST(LocalizedFormatString, TranslatesAndInsertsValues) {
  const engine::TextsInTest texts({{"A/Count", "{0:#,0} of {1}"}, {"A/Plain", "plain"}});
  struct {
    LocalizedFormatString value;
    const char* expected;
  } cases[] = {
      {{}, ""},
      {Made("A/Missing", {1}), ""},
      {Made("A/Plain", {1, 2}), "plain"},
      {Made("A/Count"), "{0:#,0} of {1}"},
      {Made("A/Count", {1234, Made("A/Plain")}), "1,234 of plain"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.value.ToString(), c.expected);
  EXPECT_THROW(Made("A/Count", {1}).ToString(), engine::FormatError);
}

TEST(LocalizedFormatString, HebrewNameKeepsTheDirectionOfItsSentence) {
  const engine::TextsInTest texts({{"A/Gift", "{0} gave {1}."}});
  EXPECT_EQ(Made("A/Gift", {"עברית", 20}).ToString(), "\u2068עברית\u2069 gave \u206820\u2069.");
  EXPECT_EQ(Made("A/Gift", {"山田", 20}).ToString(), "山田 gave 20.");
}

TEST(LocalizedFormatString, UsesTheCurrentLanguage) {
  const auto value = Made("A/Outer", {Made("A/Inner")});
  for (const std::string language : {"one", "two"}) {
    const engine::TextsInTest texts({{"A/Outer", language + " {0}"}, {"A/Inner", language}});
    EXPECT_EQ(std::string(value), language + " " + language);
  }
}

}  // namespace
}  // namespace app
