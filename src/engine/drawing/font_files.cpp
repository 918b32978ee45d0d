/*
 * Turns a font family and weight into an ordered list of font files by way of fontconfig, and
 * keeps each list until the program ends. A lookup takes the lock and sorts only if its entry is
 * still empty. Each file holds its character set, which tells whether it can show a text.
 */
#include "engine/drawing/font_files.h"

#include <fontconfig/fontconfig.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <map>
#include <memory>
#include <mutex>

#include "engine/errors.h"

namespace engine {
namespace {

using FontPattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;
using FontSet = std::unique_ptr<FcFontSet, decltype(&FcFontSetDestroy)>;

// Preferred fallback fonts: they contain the theme's symbols and most East Asian characters.
constexpr const char* kFallbacks[] = {"DejaVu Sans", "Droid Sans Fallback"};

std::vector<FontFile> SortFonts(const std::string& family, bool bold) {
  const FontPattern wanted(FcPatternCreate(), FcPatternDestroy);
  const auto addFamily = [&wanted](const char* name) {
    FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(name));
  };
  addFamily(family.c_str());
  // A pattern keeps its names in the order they were added, so the family itself comes before the
  // fallbacks.
  std::ranges::for_each(kFallbacks, addFamily);
  FcPatternAddInteger(wanted.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result = FcResultMatch;
  // Trimming drops fonts that add no characters to those before them.
  const FontSet sorted(FcFontSort(nullptr, wanted.get(), /*trim=*/FcTrue, nullptr, &result), FcFontSetDestroy);

  std::vector<FontFile> files;
  for (int i = 0; sorted && i < sorted->nfont; ++i) {
    const FcPattern* const font = sorted->fonts[i];
    FcChar8* path = nullptr;
    FcCharSet* characters = nullptr;
    FcBool isScalable = FcFalse;
    int face = 0;
    FcPatternGetBool(font, FC_SCALABLE, 0, &isScalable);
    FcPatternGetInteger(font, FC_INDEX, 0, &face);
    // The sorted set is freed on return, so the path is copied and FcCharSetCopy takes its own
    // reference.
    if (isScalable && FcPatternGetString(font, FC_FILE, 0, &path) == FcResultMatch &&
        FcPatternGetCharSet(font, FC_CHARSET, 0, &characters) == FcResultMatch)
      files.push_back({reinterpret_cast<const char*>(path), face, FcCharSetCopy(characters)});
  }
  if (files.empty()) throw Error("There is no font to draw texts with. Install the packages in packages.txt.");
  return files;
}

}  // namespace

bool FontFile::Has(std::u32string_view text) const {
  // Invisible characters such as the zero width joiner (U+200D) count as present, and so does an
  // empty text.
  return std::ranges::all_of(text, [this](char32_t character) {
    return FcCharSetHasChar(characters, character) ||
           u_hasBinaryProperty(UChar32(character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
  });
}

const std::vector<FontFile>& FindFontFiles(const std::string& family, bool bold) {
  static std::mutex mutex;
  static auto* const found = new std::map<std::pair<std::string, bool>, std::vector<FontFile>>;
  const std::scoped_lock lock(mutex);
  // Later insertions don't move a map's elements, so returned references stay valid. If sorting
  // throws, the entry stays empty and the next call tries again.
  auto& files = (*found)[{family, bold}];
  if (files.empty()) files = SortFonts(family, bold);
  return files;
}

}  // namespace engine
