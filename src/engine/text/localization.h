// The texts that players read, by term. "Shop/RemainCount" is the line "RemainCount = {0} left" in
// data/texts/en/Shop.txt; terms without a category, such as "OK", stand in General.txt.
//
// Code marks its terms as Term("Shop/RemainCount") (app/text/localized_format_string.h), and a test says which of them
// have no text yet.

#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

// None when the term has no text in the current language.
std::optional<std::string> Translate(std::string_view term);
bool HasTerm(std::string_view term);
// For what is shown: a term without a text is empty, and a warning that begins with kTermWithoutText says so.
std::string TextOf(std::string_view term);
inline constexpr std::string_view kTermWithoutText = "No text for the term ";

// The name of a folder in data/texts: "en". A change holds from the next translation on.
std::string CurrentLanguage();
void SetLanguage(const std::string& language);

// All texts of one language's folder, by term. Throws FormatError and names the line that can't be read.
using TextTable = std::unordered_map<std::string, std::string>;
TextTable ReadTexts(const std::filesystem::path& folder);

// For tests: translates in its own way while it lives, from a small table or by echoing each term.
class TextsInTest {
 public:
  TextsInTest();  // each term is its own text
  explicit TextsInTest(TextTable texts);
  ~TextsInTest();
  TextsInTest(const TextsInTest&) = delete;
  TextsInTest& operator=(const TextsInTest&) = delete;
};

}  // namespace engine
