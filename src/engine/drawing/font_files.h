// The system's fonts, found by fontconfig.

#pragma once

#include <string>
#include <vector>

typedef struct _FcCharSet FcCharSet;

namespace engine {

struct FontFile {
  std::string path;
  int face = 0;  // which one of the file, as FreeType counts them
  const FcCharSet* characters = nullptr;

  bool Has(std::u32string_view text) const;
};

// The family itself, then what fills its gaps, the most alike first. Never empty.
const std::vector<FontFile>& FindFontFiles(const std::string& family, bool bold);

}  // namespace engine
