// Texts for players, by term. "Event/ExchangeStock" is the line "ExchangeStock = {0} left" in data/texts/en/Event.txt.
// Terms without a category, such as "OK", are in General.txt.
//
// Code writes its terms as Term("Event/ExchangeStock") (app/text/localized_format_string.h), and a test lists those
// without a text.

#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

// None if the term has no text in the current language.
std::optional<std::string> Translate(std::string_view term);
bool HasTerm(std::string_view term);
// Returns the text to show. For a term without one it is empty, and a warning that begins with kTermWithoutText is
// logged.
std::string TextOf(std::string_view term);
inline constexpr std::string_view kTermWithoutText = "No text for the term ";

// The name of a folder in data/texts, such as "en". A change applies to later translations.
std::string CurrentLanguage();
void SetLanguage(const std::string& language);

// Reads all texts in a language's folder. A FormatError names the line that can't be read.
using TextTable = std::unordered_map<std::string, std::string>;
TextTable ReadTexts(const std::filesystem::path& folder);

// Replaces the translation in tests while it exists, by a small table or by the terms themselves.
class TextsInTest {
 public:
  TextsInTest();  // translates each term to itself
  explicit TextsInTest(TextTable texts);
  ~TextsInTest();
  TextsInTest(const TextsInTest&) = delete;
  TextsInTest& operator=(const TextsInTest&) = delete;
};

}  // namespace engine
