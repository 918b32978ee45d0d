#include "engine/text/localization.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/errors.h"

namespace engine {
namespace {

class TextFolder : public testing::Test {
 protected:
  TextFolder() { std::filesystem::create_directories(folder); }
  ~TextFolder() override { std::filesystem::remove_all(folder); }
  void Write(const std::string& file, const std::string& content) { std::ofstream(folder / file) << content; }

  const std::filesystem::path folder =
      std::filesystem::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
};

TEST_F(TextFolder, HasOneFileForEachCategory) {
  Write("General.txt", "# Without a category\nOK = Fine\n");
  Write("Shop.txt", "\nRemainCount = {0} = left\r\nComma = \", \"\nEmpty =\nLines= one\\ntwo\n");
  EXPECT_EQ(ReadTexts(folder), (TextTable{{"OK", "Fine"},
                                          {"Shop/RemainCount", "{0} = left"},
                                          {"Shop/Comma", ", "},
                                          {"Shop/Empty", ""},
                                          {"Shop/Lines", "one\ntwo"}}));
}

TEST_F(TextFolder, ErrorsNameTheLine) {
  for (const auto* content : {"A = 1\nno text\n", "A = 1\nA = 2\n"}) {
    Write("Shop.txt", content);
    try {
      ReadTexts(folder);
      FAIL() << content;
    } catch (const FormatError& error) {
      EXPECT_NE(std::string(error.what()).find("Shop.txt, line 2"), std::string::npos) << error.what();
    }
  }
}

TEST(Localization, DefaultLanguageIsEnglish) {
  EXPECT_EQ(CurrentLanguage(), "en");
  EXPECT_EQ(Translate("OK"), "OK");
  EXPECT_FALSE(HasTerm("Nobody/WroteThis"));
  EXPECT_FALSE(HasTerm(""));
  EXPECT_THROW(SetLanguage("xx"), ArgumentError);
  EXPECT_TRUE(HasTerm("OK"));
}

TEST(Localization, TextsInTestEchoTheirTerms) {
  {
    const TextsInTest echo;
    EXPECT_EQ(Translate("Nobody/WroteThis"), "Nobody/WroteThis");
  }
  EXPECT_FALSE(HasTerm("Nobody/WroteThis"));
}

}  // namespace
}  // namespace engine
