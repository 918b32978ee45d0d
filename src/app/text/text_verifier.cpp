#include "app/text/text_verifier.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <sstream>

#include "app/text/alike_names.h"
#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/text/characters.h"

namespace app {
namespace {

constexpr char16_t HalfWidthFirst = 0xFF66, HalfWidthLast = 0xFF9D;
constexpr char16_t VoicedMark = 0xFF9E, SemiVoicedMark = 0xFF9F;
// The full-width forms of the half-width katakana, starting with HalfWidthFirst.
constexpr std::u16string_view FullWidth =
    u"ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチツテトナニヌネノハヒフヘホマミムメモヤユヨラリルレロワン";
static_assert(FullWidth.size() == HalfWidthLast - HalfWidthFirst + 1);
constexpr std::u16string_view SmallKatakana = u"ァィゥェォッャュョ";
constexpr std::u16string_view TakesVoice = u"かきくけこさしすせそたちつてとはひふへほ";
constexpr std::u16string_view TakesHalfVoice = u"はひふへほ";

std::u16string ToUtf16(std::string_view text) {
  const auto converted = icu::UnicodeString::fromUTF8(text);
  return {converted.getBuffer(), static_cast<size_t>(converted.length())};
}

std::string ToUtf8(const std::u16string& text) {
  std::string converted;
  return icu::UnicodeString(text.data(), static_cast<int32_t>(text.size())).toUTF8String(converted);
}

bool IsBetween(char16_t c, char16_t first, char16_t last) { return c >= first && c <= last; }
bool IsIn(char16_t c, std::u16string_view set) { return set.find(c) != std::u16string_view::npos; }

// Converts to lower-case letters, half-width digits and large hiragana, so that variants of a word compare equal.
char16_t Normalize(char16_t c) {
  if (IsBetween(c, HalfWidthFirst, HalfWidthLast)) c = FullWidth[c - HalfWidthFirst];
  if (IsBetween(c, u'A', u'Z')) return c - u'A' + u'a';
  if (IsBetween(c, u'Ａ', u'Ｚ')) return c - u'Ａ' + u'a';
  if (IsBetween(c, u'ａ', u'ｚ')) return c - u'ａ' + u'a';
  if (IsBetween(c, u'０', u'９')) return c - u'０' + u'0';
  if (IsBetween(c, u'ァ', u'ン') && c != u'ヮ') return c - (u'ア' - u'あ') + (IsIn(c, SmallKatakana) ? 1 : 0);
  return c;
}

// A normalised text, and the position of each of its characters in the original.
struct NormalText {
  std::u16string text;
  std::vector<size_t> origins;

  explicit NormalText(std::u16string_view source) {
    for (size_t i = 0; i < source.size();) {
      const size_t at = i;
      UChar32 character = 0;
      U16_NEXT(source.data(), i, source.size(), character);
      if (u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT)) continue;  // can't hide a word
      if (U16_LENGTH(character) == 2) {
        Add(source[at], at);
        Add(source[at + 1], at + 1);
        continue;
      }
      char16_t c = Normalize(source[at]);
      // Half-width text writes a voiced syllable as two characters.
      const bool isHalfWidth = IsBetween(source[at], HalfWidthFirst, HalfWidthLast);
      const char16_t next = isHalfWidth && i < source.size() ? source[i] : 0;
      if (next == VoicedMark && IsIn(c, TakesVoice)) c += 1, ++i;
      if (next == SemiVoicedMark && IsIn(c, TakesHalfVoice)) c += 2, ++i;
      Add(c, at);
    }
    origins.push_back(source.size());
  }

 private:
  void Add(char16_t c, size_t origin) {
    text += c;
    origins.push_back(origin);
  }
};

void HideWord(std::u16string& text, size_t begin, size_t end) {
  std::fill(text.begin() + begin, text.begin() + end, u'*');
}

// Control and format characters could break a line or turn the text around the name. The two joiners are spelling in
// Persian and Indian languages.
bool IsForNames(char32_t character) {
  constexpr uint32_t kForbidden = U_GC_CC_MASK | U_GC_CF_MASK | U_GC_ZL_MASK | U_GC_ZP_MASK;
  constexpr char32_t kNonJoiner = 0x200c, kJoiner = 0x200d;
  if (character == kNonJoiner || character == kJoiner) return true;
  return character != U'<' && (U_GET_GC_MASK(static_cast<UChar32>(character)) & kForbidden) == 0;
}

std::vector<std::string> ReadWords() {
  const auto resource = engine::LoadResource("ngwords");
  if (!resource) throw engine::InvalidOperation("The resource \"ngwords\" is missing: it holds the forbidden words.");
  std::istringstream lines{std::string(resource->content)};
  std::vector<std::string> words;
  for (std::string line; std::getline(lines, line);) {
    if (line.ends_with('\r')) line.pop_back();
    words.push_back(line);
  }
  return words;
}

}  // namespace

const TextVerifierWithNgWords& TextVerifierWithNgWords::Instance() {
  static const TextVerifierWithNgWords instance(ReadWords());
  return instance;
}

TextVerifierWithNgWords::TextVerifierWithNgWords(const std::vector<std::string>& words) {
  for (const auto& word : words) {
    const auto normal = NormalText(ToUtf16(word)).text;
    // Skip empty words, which match everywhere, and words of stars only, which would match their own mask again.
    if (normal.find_first_not_of(u'*') != std::u16string::npos) ngWords.push_back(normal);
  }
  std::ranges::stable_sort(ngWords, std::greater(), &std::u16string::size);
}

bool TextVerifierWithNgWords::IsValidText(std::string_view text) const {
  const NormalText normal(ToUtf16(text));
  return std::ranges::none_of(ngWords,
                              [&](const auto& word) { return normal.text.find(word) != std::u16string::npos; });
}

std::string TextVerifierWithNgWords::ReplaceNgText(std::string_view text) const {
  auto masked = ToUtf16(text);
  NormalText normal(masked);
  for (const auto& word : ngWords) {
    for (size_t at = 0; (at = normal.text.find(word, at)) != std::u16string::npos;) {
      HideWord(normal.text, at, at + word.size());
      HideWord(masked, normal.origins[at], normal.origins[at + word.size()]);
    }
  }
  return ToUtf8(masked);
}

bool TextVerifierWithCanNotUse::IsValidText(std::string_view text) {
  constexpr unsigned char FirstOfFourBytes = 0xF0;
  return std::ranges::none_of(text, [](unsigned char byte) { return byte >= FirstOfFourBytes; });
}

bool TextVerifierWithCanNotUse::IsValidName(std::string_view name) {
  for (size_t at = 0; at < name.size();) {
    if (!IsForNames(engine::NextCharacter(name, at))) return false;
  }
  return IsValidText(name) && (name.empty() || !FoldText(name).empty());
}

}  // namespace app
