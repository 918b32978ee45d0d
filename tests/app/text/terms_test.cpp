// Checks that every term in the code has a text.

#include <gmock/gmock.h>

#include <cctype>
#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

#include "engine/text/localization.h"

namespace app {
namespace {

std::string Read(const std::filesystem::path& file) {
  std::stringstream content;
  content << std::ifstream(file).rdbuf();
  return content.str();
}

// A pattern such as "Job/Rank{0}" matches every text with some value in that place.
bool HasText(const engine::TextTable& texts, const std::string& term) {
  const size_t open = term.find('{'), close = term.rfind('}');
  if (open == std::string::npos || close == std::string::npos) return texts.contains(term);
  const std::string begin = term.substr(0, open), end = term.substr(close + 1);
  return std::ranges::any_of(texts, [&](const auto& text) {
    const std::string& name = text.first;
    return name.size() > begin.size() + end.size() && name.starts_with(begin) && name.ends_with(end);
  });
}

// Finds the terms marked with Term(…) in a source file, outside comments.
std::vector<std::string> MarkedTerms(const std::string& code) {
  std::vector<std::string> terms;
  for (size_t at = 0; (at = code.find("Term(", at)) != std::string::npos; ++at) {
    const bool isOtherName = at > 0 && std::isalnum(static_cast<unsigned char>(code[at - 1]));
    const bool isComment = code.find("//", code.rfind('\n', at) + 1) < at;
    if (isOtherName || isComment) continue;
    std::string_view rest = std::string_view(code).substr(at + 5);
    const auto skip = [&rest](std::string_view part) {
      rest.remove_prefix(std::min(rest.find_first_not_of(" \n"), rest.size()));
      if (rest.starts_with(part)) rest.remove_prefix(part.size());
    };
    for (const auto* part : {"engine::", "Format("}) skip(part);
    skip("");
    if (rest.starts_with('"')) terms.emplace_back(rest.substr(1, rest.find('"', 1) - 1));
  }
  return terms;
}

TEST(Terms, AreFoundInTheCode) {
  const std::string code = R"(
    Show(Term("A/One"), app::Term(
        "A/Two", 2));  // Term("A/Comment")
    ATerm("A/OtherName"); Term(variable); Term(engine::Format("A/Rank{0}", rank));)";
  EXPECT_THAT(MarkedTerms(code), testing::ElementsAre("A/One", "A/Two", "A/Rank{0}"));
  EXPECT_TRUE(HasText({{"A/Rank7", ""}}, "A/Rank{0}"));
  EXPECT_FALSE(HasText({{"B/Rank7", ""}}, "A/Rank{0}"));
}

// Finds unmarked terms, which stand in tables: every string that looks like one, outside comments.
std::vector<std::string> NamesLikeTerms(const std::string& code) {
  static const std::regex pattern(R"re("(\w+/\w+)")re");
  std::vector<std::string> names;
  std::stringstream lines(code);
  for (std::string line; std::getline(lines, line);) {
    line.resize(std::min(line.size(), line.find("//")));
    if (line.find('/') == std::string::npos) continue;
    for (std::sregex_iterator name(line.begin(), line.end(), pattern), end; name != end; ++name)
      names.push_back((*name)[1]);
  }
  return names;
}

// Finds the terms in a layout file: { "term": "Title/Support" }.
std::vector<std::string> TermsOfLayout(const std::string& layout) {
  std::vector<std::string> terms;
  constexpr std::string_view kMark = "\"term\": \"";
  for (size_t at = 0; (at = layout.find(kMark, at)) != std::string::npos;) {
    at += kMark.size();
    terms.push_back(layout.substr(at, layout.find('"', at) - at));
  }
  return terms;
}

TEST(Terms, HaveTexts) {
  const auto texts = engine::ReadTexts("data/texts/en");
  const auto isResource = [](const std::string& name) {
    return !std::filesystem::exists("data/texts/en/" + name.substr(0, name.find('/')) + ".txt") ||
           std::filesystem::exists("data/resources/" + name + ".json");
  };
  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
    const std::string code = Read(file.path());
    auto terms = MarkedTerms(code);
    std::ranges::copy_if(NamesLikeTerms(code), std::back_inserter(terms), std::not_fn(isResource));
    for (const auto& term : terms)
      EXPECT_TRUE(HasText(texts, term)) << term << " has no text in data/texts/en (" << file.path() << ")";
  }
  for (const auto& file : std::filesystem::recursive_directory_iterator("data/resources/Layouts")) {
    if (file.is_directory()) continue;
    for (const auto& term : TermsOfLayout(Read(file.path()))) EXPECT_TRUE(HasText(texts, term)) << file.path();
  }
}

}  // namespace
}  // namespace app
