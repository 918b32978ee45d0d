#include "engine/text/caret_places.h"

#include <unicode/brkiter.h>

#include <memory>

namespace engine {

std::vector<size_t> CaretPlaces(std::string_view text) {
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<icu::BreakIterator> letters(
      icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), status));
  std::vector<size_t> places{0};
  if (!letters) return places;
  const auto characters = icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
  letters->setText(characters);
  for (int from = letters->first(), to = letters->next(); to != icu::BreakIterator::DONE; to = letters->next()) {
    places.push_back(places.back() + static_cast<size_t>(characters.countChar32(from, to - from)));
    from = to;
  }
  return places;
}

}  // namespace engine
