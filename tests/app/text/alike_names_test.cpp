#include "app/text/alike_names.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(AlikeNames, AreThoseThatPlayersCouldMistake) {
  const struct {
    const char *name, *other;
    bool areAlike;
  } cases[] = {
      {"Mira", "Mira", true},
      {"Mira", "mira", true},
      {"Mira", "Mi\u200bra", true},         // a zero-width space
      {"Mira", " Mi\u00adra\u3164", true},  // a blank, a soft hyphen, a Hangul filler
      {"Mira", "Ｍｉｒａ", true},           // full width
      {"Mira", "М\u0456r\u0430", true},     // Cyrillic
      {"Zoë", "Zoe\u0308", true},           // a combining mark
      {"Mira", "\u0301Mira", true},         // one without a letter
      {"Bill", "BiII", true},
      {"モニカ", "モ二力", true},  // two Chinese characters
      {"Mira", "Mina", false},
      {"Łukasz", "Lukasz", false},
      {"山田太郎", "山田次郎", false},
      {"עברית", "ערבית", false},
      {"แดง", "แตง", false},
      {"ثریا", "پریا", false},
  };
  for (const auto& c : cases) EXPECT_EQ(AreAlike(c.name, c.other), c.areAlike) << c.name << " " << c.other;
}

TEST(AlikeNames, SearchesIgnoreCapitalsInAllAlphabets) {
  EXPECT_EQ(FoldText(" ŁUKASZ"), FoldText("łukasz"));
  EXPECT_EQ(FoldText("ﾐﾗ"), FoldText("ミラ"));
  EXPECT_EQ(FoldText("\u200b \u2800"), "");
}

}  // namespace
}  // namespace app
