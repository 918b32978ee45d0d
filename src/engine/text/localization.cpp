#include "engine/text/localization.h"

#include <fstream>

#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

fs::path FolderOf(const std::string& language) { return AppFolders().data / "texts" / language; }
constexpr std::string_view NoCategory = "General";

struct Texts {
  std::string language = "en";
  TextTable table = ReadTexts(FolderOf(language));
  std::optional<TextTable> inTest;
  bool echo = false;
};

Texts& Current() {
  static Texts texts;
  return texts;
}

std::string_view Trimmed(std::string_view text) {
  const size_t begin = std::min(text.find_first_not_of(" \t\r"), text.size());
  return text.substr(begin, text.find_last_not_of(" \t\r") + 1 - begin);
}

// Quotes preserve spaces at both ends of a text; "\n" is a line break.
std::string Unescaped(std::string_view text) {
  if (text.size() > 1 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  std::string result(text);
  for (size_t at = 0; (at = result.find("\\n", at)) != std::string::npos; ++at) result.replace(at, 2, "\n");
  return result;
}

void ReadCategory(const fs::path& file, TextTable& table) {
  const std::string category = file.stem() == NoCategory ? "" : file.stem().string() + "/";
  std::ifstream stream(file);
  std::string line;
  for (int number = 1; std::getline(stream, line); ++number) {
    if (Trimmed(line).empty() || line.starts_with('#')) continue;
    const size_t split = line.find('=');
    const auto fail = [&](std::string_view reason) {
      throw FormatError(Format("{0}, line {1}: {2}", file.string(), number, reason));
    };
    if (split == std::string::npos) fail("write it as \"Key = text\"");
    const std::string_view all = line;
    const auto [entry, isNew] =
        table.emplace(category + std::string(Trimmed(all.substr(0, split))), Unescaped(Trimmed(all.substr(split + 1))));
    if (!isNew) fail("\"" + entry->first + "\" has a text already");
  }
}

}  // namespace

TextTable ReadTexts(const fs::path& folder) {
  if (!fs::is_directory(folder)) throw ArgumentError("There are no texts in " + folder.string() + ".", "folder");
  TextTable table;
  for (const auto& file : fs::directory_iterator(folder)) ReadCategory(file.path(), table);
  return table;
}

std::optional<std::string> Translate(std::string_view term) {
  const Texts& texts = Current();
  if (term.empty()) return {};
  if (texts.echo) return std::string(term);
  const TextTable& table = texts.inTest ? *texts.inTest : texts.table;
  const auto found = table.find(std::string(term));
  return found == table.end() ? std::nullopt : std::optional(found->second);
}

bool HasTerm(std::string_view term) { return Translate(term).has_value(); }

std::string TextOf(std::string_view term) {
  auto text = Translate(term);
  if (!text && !term.empty()) LogWarning(std::string(kTermWithoutText) + std::string(term));
  return std::move(text).value_or("");
}

std::string CurrentLanguage() { return Current().language; }

void SetLanguage(const std::string& language) {
  Current().table = ReadTexts(FolderOf(language));
  Current().language = language;
}

TextsInTest::TextsInTest() { Current().echo = true; }
TextsInTest::TextsInTest(TextTable texts) { Current().inTest = std::move(texts); }
TextsInTest::~TextsInTest() {
  Current().inTest.reset();
  Current().echo = false;
}

}  // namespace engine
