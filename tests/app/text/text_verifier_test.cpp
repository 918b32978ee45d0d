#include "app/text/text_verifier.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(TextVerifierWithNgWords, FindsWordsInAnySpelling) {
  const TextVerifierWithNgWords verifier({"ばか", "abc1", "つや", "ゃ", "", "***", "end "});
  struct {
    const char* text;
    bool isValid;
  } cases[] = {{"ばか", false},
               {"バカ", false},
               {"ﾊﾞｶ", false},
               {"はか", true},
               {"ﾊｶ", true},
               {"xＡｂC１x", false},
               {"ab c1", true},
               {"ッャ", false},
               {"ｯｬ", false},
               {"ぷゃ", false},
               {"や", true},
               {"***", true},
               {"", true},
               {"end", true},
               {"an end !", false},
               {"a\u200bbc1", false},
               {"a\U000e0001bc1", false},
               {"a😀bc1", true}};
  for (const auto& c : cases) EXPECT_EQ(verifier.IsValidText(c.text), c.isValid) << c.text;
}

TEST(TextVerifierWithNgWords, MasksWords) {
  const TextVerifierWithNgWords verifier({"b", "abc", "ばか", "がぱ"});
  struct {
    const char *text, *expected;
  } cases[] = {
      {"xABCb", "x****"}, {"ﾊﾞｶだ", "***だ"}, {"ｶﾞﾊﾟｶﾞb", "****ｶﾞ*"}, {"é😀ばか😀", "é😀**😀"}, {"nothing", "nothing"}};
  for (const auto& c : cases) EXPECT_EQ(verifier.ReplaceNgText(c.text), c.expected);
}

TEST(TextVerifierWithNgWords, LoadsTheGamesWords) {
  EXPECT_FALSE(TextVerifierWithNgWords::Instance().IsValidText("I am the GameMaster"));
  EXPECT_TRUE(TextVerifierWithNgWords::Instance().IsValidText("Hello"));
}

TEST(TextVerifierWithCanNotUse, RejectsEmoji) {
  EXPECT_TRUE(TextVerifierWithCanNotUse::IsValidText("né 名前"));
  EXPECT_FALSE(TextVerifierWithCanNotUse::IsValidText("hi 😀"));
}

TEST(TextVerifierWithCanNotUse, NamesMustNotContainMarkupOrControlCharacters) {
  for (const char* name : {"né 名前", "", "{0}", "עברית", "می\u200cرا", "♥\ufe0f"})
    EXPECT_TRUE(TextVerifierWithCanNotUse::IsValidName(name)) << name;
  for (const char* name : {"<b>Mira", "a\nb", "a\u2028b", "a\u0085b", "\u202eariM", "hi 😀"})
    EXPECT_FALSE(TextVerifierWithCanNotUse::IsValidName(name)) << name;
}

TEST(TextVerifierWithCanNotUse, NamesMustBeVisible) {
  for (const char* name : {"  ", "\u3164\u3164", "\u2800", "\u200d", " \u0301"})
    EXPECT_FALSE(TextVerifierWithCanNotUse::IsValidName(name));
}

}  // namespace
}  // namespace app
