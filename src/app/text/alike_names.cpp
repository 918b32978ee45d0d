#include "app/text/alike_names.h"

#include <unicode/normalizer2.h>
#include <unicode/uscript.h>
#include <unicode/uspoof.h>

#include <algorithm>
#include <memory>

#include "engine/errors.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"

namespace app {
namespace {

void Check(UErrorCode status) {
  if (U_FAILURE(status)) throw engine::InvalidOperation(std::string("ICU can't compare texts: ") + u_errorName(status));
}

// Returns the characters that leave a trace on the screen. Marks without a letter, such as accents, hardly do.
icu::UnicodeString VisibleCharacters(std::string_view text) {
  constexpr UChar32 kBrailleBlank = 0x2800;
  const auto all = icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
  icu::UnicodeString visible;
  for (int32_t at = 0; at < all.length(); at = all.moveIndex32(at, 1)) {
    const UChar32 character = all.char32At(at);
    const bool isHidden = character == kBrailleBlank || u_isUWhiteSpace(character) ||
                          u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) ||
                          (visible.isEmpty() && engine::IsMark(static_cast<char32_t>(character)));
    if (!isHidden) visible.append(character);
  }
  return visible;
}

icu::UnicodeString Fold(const icu::UnicodeString& text) {
  UErrorCode status = U_ZERO_ERROR;
  const auto* const folding = icu::Normalizer2::getNFKCCasefoldInstance(status);
  Check(status);
  const auto folded = folding->normalize(text, status);
  Check(status);
  return folded;
}

// Letters that look the same, such as the Latin and the Cyrillic "a", give the same text.
icu::UnicodeString Skeleton(const icu::UnicodeString& text) {
  UErrorCode status = U_ZERO_ERROR;
  static const std::unique_ptr<USpoofChecker, decltype(&uspoof_close)> checker(uspoof_open(&status), uspoof_close);
  icu::UnicodeString skeleton;
  uspoof_getSkeletonUnicodeString(checker.get(), 0, text, skeleton, &status);
  Check(status);
  return skeleton;
}

// Unicode's list of similar letters has some that their readers tell apart, such as the Thai ด and ต. It is only used
// for names with letters of these alphabets.
bool HasLookAlikes(const icu::UnicodeString& name) {
  constexpr UScriptCode kAlphabets[] = {USCRIPT_LATIN, USCRIPT_CYRILLIC, USCRIPT_GREEK,
                                        USCRIPT_HAN,   USCRIPT_HIRAGANA, USCRIPT_KATAKANA};
  UErrorCode status = U_ZERO_ERROR;
  for (int32_t at = 0; at < name.length(); at = name.moveIndex32(at, 1))
    if (std::ranges::count(kAlphabets, uscript_getScript(name.char32At(at), &status)) > 0) return true;
  return false;
}

}  // namespace

std::string FoldText(std::string_view text) {
  if (VisibleCharacters(text).isEmpty()) return {};
  std::string folded;
  Fold(icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())})).toUTF8String(folded);
  return std::string(engine::Trim(folded));
}

bool AreAlike(std::string_view name, std::string_view other) {
  const auto seen = VisibleCharacters(name), otherSeen = VisibleCharacters(other);
  if (Fold(seen) == Fold(otherSeen)) return true;
  return (HasLookAlikes(seen) || HasLookAlikes(otherSeen)) && Skeleton(seen) == Skeleton(otherSeen);
}

bool SoundsOfficial(std::string_view nickname) {
  constexpr const char* kNames[] = {"Admin",  "GM",    "News",    "Notice", "Official",
                                    "Server", "Staff", "Support", "System"};
  return std::ranges::any_of(kNames, [&](const char* name) { return AreAlike(name, nickname); });
}

}  // namespace app
